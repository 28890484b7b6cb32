namespace Korvex.Engine;

/// <summary>One declared property of a shader, with what inspectors ask for.</summary>
public sealed record ShaderProperty(string Name, ShaderValue Default, IReadOnlyList<string> Attributes)
{
    public int Id { get; } = ShaderNames.Id(Name);
}

/// <summary>A GLSL program as text, with its declared properties.</summary>
public sealed class Shader : EngineObject
{
    public Shader(string name, string vertexSource, string fragmentSource, IReadOnlyList<ShaderProperty> properties)
    {
        Name = name;
        VertexSource = vertexSource;
        FragmentSource = fragmentSource;
        Properties = properties;
    }

    public string VertexSource { get; }

    public string FragmentSource { get; }

    public IReadOnlyList<ShaderProperty> Properties { get; }

    /// <summary>Belongs to the renderer.</summary>
    public IGpuCopy? Gpu { get; set; }

    public ShaderProperty? Find(string name) => Properties.FirstOrDefault(p => p.Name == name);

    protected override void OnReleased()
    {
        Gpu?.Release();
        Gpu = null;
    }
}
