namespace Korvex.Engine.Assets;

/// <summary>Loads files as raw text or bytes.</summary>
internal sealed class TextLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".txt", ".json", ".xml", ".csv", ".bytes"];

    public EngineObject Load(AssetFile file) => new TextAsset(file.Name, file.ReadBytes());
}
