/*
 * Builds a Material from a parsed YAML file in two stages. The top-level keys fill a Header, whose
 * shader then decides which keywords and properties are known and how each entry under Values is
 * converted. Without a parsed root or a shader the result is null; an unknown name is only
 * reported, and loading goes on.
 */
using System.Numerics;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Loads YAML materials: <c>Shader</c>, <c>Queue</c>, <c>CastsShadow</c>, <c>Keywords</c>, and <c>Values</c> keyed by the
/// shader's property names.
/// </summary>
internal sealed class MaterialLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".material"];

    public bool IsYaml => true;

    public EngineObject? Load(AssetFile file)
    {
        if (file.Parse() is not { } root) return null;
        var header = new Header();
        // Header has no field for these three names; Values is read from the root further down,
        // once the shader is known.
        file.Fill(header, root, "address", "labels", "Values");
        if (header.Shader is null)
        {
            file.Report("the material needs a 'Shader'");
            return null;
        }

        var material = new Material(header.Shader) { Name = file.Name, Queue = header.Queue, CastsShadow = header.CastsShadow };
        foreach (var keyword in header.Keywords)
        {
            // An unknown keyword is reported but still added, whereas an unknown property is
            // reported and skipped.
            if (!header.Shader.Keywords.Contains(keyword)) file.Report($"{header.Shader.Name} has no keyword '{keyword}'");
            material.Keywords.Add(keyword);
        }

        // A file without Values gives an empty loop, so the material sets no values of its own.
        foreach (var (name, value) in root["Values"]?.Entries ?? [])
        {
            if (header.Shader.Find(name.Text) is not { } property) file.Report(name.Place, $"{header.Shader.Name} has no property '{name.Text}'");
            else Set(material, property, value, file);
        }

        return material;
    }

    private static void Set(Material material, ShaderProperty property, ContentNode value, AssetFile file)
    {
        var holder = new Value();
        // Picks the holder field whose type suits the property, so the same YAML node is read as a
        // number, colour, texture or vector. The switch below must read back the field chosen
        // here. Int shares Number with Float and is cut by the cast, so 2.7 becomes 2.
        var field = property.Default.Kind switch
        {
            ShaderValueKind.Float or ShaderValueKind.Int => nameof(Value.Number),
            ShaderValueKind.Color => nameof(Value.Color),
            ShaderValueKind.Texture => nameof(Value.Texture),
            _ => nameof(Value.Vector),
        };
        file.Read(holder, field, value);
        material.Values.Set(property.Id, property.Default.Kind switch
        {
            ShaderValueKind.Float => ShaderValue.Of(holder.Number),
            ShaderValueKind.Int => ShaderValue.Of((int)holder.Number),
            ShaderValueKind.Color => ShaderValue.Of(holder.Color),
            ShaderValueKind.Texture => ShaderValue.Of(holder.Texture),
            _ => ShaderValue.Of(holder.Vector),
        });
    }

    private sealed class Header
    {
        /// <summary>
        /// Stays null if the file sets no shader, which Load checks before using it.
        /// </summary>
        public Shader? Shader;
        public DrawQueue Queue = DrawQueue.Opaque;
        public bool CastsShadow = true;
        public List<string> Keywords = [];
    }

    private sealed class Value
    {
        public float Number;
        public Color Color;
        public Texture? Texture;
        public Vector4 Vector;
    }
}
