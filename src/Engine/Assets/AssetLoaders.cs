namespace Korvex.Engine.Assets;

/// <summary>Maps file extensions to asset loaders.</summary>
internal static class AssetLoaders
{
    private static readonly Lazy<Dictionary<string, IAssetLoader>> _byEnding = new(static () =>
    {
        var loaders = new Dictionary<string, IAssetLoader>();
        foreach (var loader in TypeRegistry.CreateAll<IAssetLoader>())
            foreach (var ending in loader.Endings)
                loaders.Add(ending, loader);
        return loaders;
    });

    public static IAssetLoader? For(string ending) => _byEnding.Value.GetValueOrDefault(ending);
}
