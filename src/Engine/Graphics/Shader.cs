using System.Text;

namespace Korvex.Engine.Graphics;

/// <summary>A property declared by a shader, with its attributes for inspectors.</summary>
public sealed record ShaderProperty(string Name, ShaderValue Default, IReadOnlyList<string> Attributes)
{
    public int Id { get; } = ShaderNames.Id(Name);
}

/// <summary>A stage of a shader program.</summary>
public enum ShaderStage
{
    Vertex,
    Fragment,
}

/// <summary>
/// A GLSL 330 program and its declared properties. Both stages share one source and are selected by the defines VERTEX and
/// FRAGMENT; keywords and passes are defines too.
/// </summary>
public sealed class Shader : EngineObject
{
    public Shader(string name, string text, IReadOnlyList<ShaderProperty>? properties = null, IReadOnlyList<string>? keywords = null)
    {
        Name = name;
        Text = text;
        Properties = properties ?? [];
        Keywords = keywords ?? [];
    }

    public string Text { get; }

    public IReadOnlyList<ShaderProperty> Properties { get; }

    /// <summary>The keywords that materials may enable.</summary>
    public IReadOnlyList<string> Keywords { get; }

    /// <summary>The compiled programs; owned by the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    public ShaderProperty? Find(string name)
    {
        foreach (var property in Properties)
            if (property.Name == name) return property;
        return null;
    }

    /// <summary>Returns the complete source of a stage. Each define is a name, optionally followed by a value.</summary>
    public string Source(ShaderStage stage, IEnumerable<string> defines)
    {
        var source = new StringBuilder("#version 330\n");
        source.Append("#define ").Append(stage == ShaderStage.Vertex ? "VERTEX" : "FRAGMENT").Append('\n');
        source.Append("#define VARYING ").Append(stage == ShaderStage.Vertex ? "out" : "in").Append('\n');
        foreach (var define in defines) source.Append("#define ").Append(define).Append('\n');
        return source.Append("#line 1\n").Append(Text).ToString();
    }

    internal bool ReadsAnyOf(ShaderValues values)
    {
        for (var i = 0; i < Properties.Count; i++)
            if (values.TryGet(Properties[i].Id, out _)) return true;
        return false;
    }

    protected override void OnReleased()
    {
        Gpu?.Release();
        Gpu = null;
    }
}
