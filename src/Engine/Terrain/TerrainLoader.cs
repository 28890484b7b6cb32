using Korvex.Engine.Assets;

namespace Korvex.Engine.Terrain;

/// <summary>Loads terrain tiles.</summary>
internal sealed class TerrainLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".terrain"];

    public EngineObject Load(AssetFile file)
    {
        try
        {
            return TerrainData.Read(new MemoryStream(file.ReadBytes()));
        }
        catch (ArgumentException exception)
        {
            throw new InvalidDataException(exception.Message, exception);
        }
    }
}
