using System.Globalization;

namespace Korvex.ModelMaker.Meshes;

/// <summary>An unlit base colour, written as in "#F2C14E".</summary>
public readonly record struct Color(float Red, float Green, float Blue)
{
    public static readonly Color White = new(1, 1, 1);

    public static implicit operator Color(string hex)
    {
        var value = int.Parse(hex.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new((value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }

    /// <summary>Scales the brightness: lighter above 1, darker below.</summary>
    public static Color operator *(Color color, float light) =>
        new Color(color.Red * light, color.Green * light, color.Blue * light).Clamped();

    public Color Towards(Color other, float share) =>
        new(Red + (other.Red - Red) * share, Green + (other.Green - Green) * share, Blue + (other.Blue - Blue) * share);

    /// <summary>More red and less blue, or the other way round for a negative amount.</summary>
    public Color Warmer(float amount) => new Color(Red + amount, Green, Blue - amount).Clamped();

    public Color Clamped() => new(Math.Clamp(Red, 0, 1), Math.Clamp(Green, 0, 1), Math.Clamp(Blue, 0, 1));
}
