namespace Korvex.Engine.Assets;

/// <summary>Files that the game reads as they stand.</summary>
internal sealed class TextLoader : IAssetLoader
{
    public IReadOnlyList<string> Endings { get; } = [".txt", ".json", ".xml", ".csv", ".bytes"];

    public EngineObject Load(AssetFile file) => new TextAsset(file.Name, file.ReadBytes());
}
