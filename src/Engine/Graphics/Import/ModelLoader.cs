/*
 * Turns a .glb file into a Model in two steps: ModelReader.Decode parses the bytes into a
 * ModelFile, and Create builds the objects from it. Load passes a predicate that is false for
 * files with materials. As then picks the requested view out of the loaded Model.
 */
using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Engine.Graphics;

/// <summary>Loads binary glTF models. An invalid file is reported and replaced by a pink box.</summary>
internal sealed class ModelLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".glb"];

    public bool IsIndependent(AssetEntry entry) => true;

    public EngineObject Load(AssetFile file)
    {
        try
        {
            return file.Decode(() => ModelReader.Decode(file.ReadBytes(), file.Report, file.IsPrefetch), static model => !model.HasMaterials).Create(file.Name);
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            file.Report(exception.Message);
            return Placeholders.Model(file.Name);
        }
    }

    public object? As(EngineObject asset, Type wanted)
    {
        var model = (Model)asset;
        // Index 0 exists because ModelReader.Decode rejects files without meshes and the
        // placeholder has one.
        if (wanted == typeof(Mesh)) return model.Meshes[0];
        if (wanted == typeof(SceneObject)) return model.Template;
        return model.Template.GetComponent(wanted);
    }
}
