/*
 * Converts implicitly between the engine's float colour and four bytes, clamping out-of-range
 * channels to 0 or 255.
 */
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>A colour with 8 bits per channel, as stored in UI vertices.</summary>
public readonly record struct Color32(byte R, byte G, byte B, byte A)
{
    public static readonly Color32 White = new(255, 255, 255, 255);

    public static implicit operator Color32(Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public static implicit operator Color(Color32 color) => Color.FromBytes(color.R, color.G, color.B, color.A);

    /// <summary>
    /// Rounds to nearest: 0.5 becomes 127.5, then 128.
    /// </summary>
    private static byte Byte(float value) => (byte)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}
