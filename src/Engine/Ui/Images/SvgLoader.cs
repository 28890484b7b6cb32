using Korvex.Engine.Assets;

namespace Korvex.Engine.Ui;

/// <summary>Loads SVG files as sprites.</summary>
internal sealed class SvgLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".svg"];

    public EngineObject Load(AssetFile file) => SvgSprite.Parse(file.Name, file.ReadBytes());
}
