using Korvex.Engine.Assets;

namespace Korvex.Engine.Ui;

/// <summary>Exposes the engine's fonts as addressable assets. A .font file contains only a font's name.</summary>
internal sealed class FontLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".font"];

    public EngineObject? Load(AssetFile file)
    {
        var name = file.ReadText().Trim();
        var font = Fonts.Find(name);
        if (font is null) file.Report($"there is no font '{name}', only {string.Join(", ", Fonts.Names.Order())}");
        return font;
    }
}
