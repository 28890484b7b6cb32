/*
 * Parses the YAML file and has an ObjectReader build the object tree, which is published and
 * returned.
 */
using Korvex.Engine.Content;

namespace Korvex.Engine.Assets;

/// <summary>Loads templates: object trees that are never activated, only copied.</summary>
internal sealed class TemplateLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".template"];

    public bool IsYaml => true;

    public EngineObject? Load(AssetFile file)
    {
        SceneObject? template = null;
        if (file.Parse() is { } root)
            new ObjectReader(file.Store, file.Entry, null).ReadTemplate(root, made =>
            {
                // Set only by the callback, so an unparsable file leaves it null.
                template = made;
                file.Publish(made);
            });
        return template;
    }
}
