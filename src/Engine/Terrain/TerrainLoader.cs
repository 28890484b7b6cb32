using Korvex.Engine.Assets;

namespace Korvex.Engine.Terrain;

/// <summary>Reads the height grids that maps store for their ground, one file for each tile.</summary>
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
