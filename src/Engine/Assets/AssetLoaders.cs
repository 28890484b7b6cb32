namespace Korvex.Engine.Assets;

/// <summary>Maps file extensions to asset loaders.</summary>
internal static class AssetLoaders
{
    private static readonly Lazy<Dictionary<string, IAssetLoader>> _byExtension = new(static () =>
    {
        var loaders = new Dictionary<string, IAssetLoader>();
        foreach (var loader in TypeRegistry.CreateAll<IAssetLoader>())
            foreach (var extension in loader.Extensions)
                loaders.Add(extension, loader);
        return loaders;
    });

    public static IAssetLoader? For(string extension) => _byExtension.Value.GetValueOrDefault(extension);
}
