using System.Text.RegularExpressions;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Engine.Ui;

/// <summary>Loads SVG files as sprites. Their fills and strokes can name colours of the project's palette.</summary>
internal sealed partial class SvgLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".svg"];

    public EngineObject Load(AssetFile file)
    {
        var text = file.ReadText();
        return SvgSprite.Parse(file.Name, ColorName.Replace(text, name =>
        {
            if (file.Store.Colors.TryRead(name.Value, out var color)) return color.ToString()[..7];
            var before = text.AsSpan(0, name.Index);
            file.Report(new ContentLocation(file.Entry.Path, before.Count('\n') + 1, name.Index - before.LastIndexOf('\n')),
                $"'{name.Value}' is not a colour of the palette");
            return "#000";
        }));
    }

    /// <summary>Palette names are capitalized, unlike "none" and "currentColor".</summary>
    [GeneratedRegex("""(?<=\b(?:fill|stroke|stop-color)=")[A-Z]\w*(?=")""")]
    internal static partial Regex ColorName { get; }
}
