/*
 * Creates the DataAsset type that a YAML file names under 'type' and fills it from the same file;
 * Load also publishes the instance and then runs OnAfterRead, which Read leaves to its caller.
 */
namespace Korvex.Engine.Assets;

/// <summary>Loads data assets: a type name and its fields.</summary>
internal sealed class DataAssetLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".asset"];

    public bool IsYaml => true;

    public EngineObject? Load(AssetFile file)
    {
        var asset = Read(file, file.Publish);
        asset?.OnAfterRead();
        return asset;
    }

    public static DataAsset? Read(AssetFile file, Action<DataAsset>? onCreated = null)
    {
        if (file.Parse() is not { } root) return null;
        if (root["type"] is not { } name)
        {
            file.Report("the asset needs a 'type'");
            return null;
        }

        if (new Content.ValueReader(file.Store).FindType(name, name.Text, typeof(DataAsset)) is not { } type) return null;
        var asset = (DataAsset)Activator.CreateInstance(type, true)!;
        asset.Name = file.Name;
        // The callback gets the instance before Fill has run, so it must not rely on any authored
        // field.
        onCreated?.Invoke(asset);
        file.Fill(asset, root, "type", "address", "labels");
        return asset;
    }
}
