using System.Globalization;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Content;

/// <summary>Reads colours as content writes them: #RRGGBB, a colour of the project's palette, or one with an opacity ("Text 90%").</summary>
internal sealed class ColorReader(AssetStore store)
{
    private IPalette? _palette;

    /// <summary>Null if the project has none.</summary>
    private IPalette? Palette => _palette ??=
        store.Catalogue.Project.Palette is { } address ? store.LoadDependency(address, typeof(IPalette)) as IPalette : null;

    public bool TryRead(string text, out Color color)
    {
        if (Color.TryParse(text, out color)) return true;
        if (Palette is not { } palette) return false;
        var space = text.IndexOf(' ');
        if (space < 0) return palette.TryGetColor(text, out color);
        var isPercent = int.TryParse(text.AsSpan(space + 1).TrimEnd('%'), NumberStyles.None, CultureInfo.InvariantCulture, out var percent) &&
                        text.EndsWith('%') && percent <= 100;
        if (!isPercent || !palette.TryGetColor(text[..space], out color)) return false;
        // Rounded as in #RRGGBBAA, so that both spellings give the same colour.
        color = color.WithAlpha(MathF.Round(percent * 255 / 100f) / 255);
        return true;
    }
}
