namespace Korvex.Engine.Graphics;

/// <summary>The render queue of a material.</summary>
public enum DrawQueue
{
    Background,
    Opaque,

    /// <summary>Drawn back to front, after all opaque objects.</summary>
    Transparent,
}

/// <summary>A shader with property values. It holds no native resources, so copies need not be destroyed.</summary>
public sealed class Material : EngineObject
{
    private static readonly HostValue<Material?> _standard = new(static () => null);

    private readonly MaterialValues _values;

    public Material(Shader shader)
    {
        Shader = shader;
        Name = shader.Name;
        _values = new MaterialValues(this);
    }

    public Material(Material other) : this(other.Shader)
    {
        Name = other.Name;
        Queue = other.Queue;
        CastsShadow = other.CastsShadow;
        _values.CopyFrom(other._values);
        Keywords.UnionWith(other.Keywords);
    }

    /// <summary>The default material: the town shader with vertex colours.</summary>
    public static Material Standard
    {
        get
        {
            if (!IsMissing(_standard.Value)) return _standard.Value;
            return _standard.Value = new Material(StandardShaders.Town);
        }
    }

    public Shader Shader { get; set; }

    public DrawQueue Queue { get; set; } = DrawQueue.Opaque;

    public bool CastsShadow { get; set; } = true;

    /// <summary>The material's property values; unset ones use the shader's defaults.</summary>
    public ShaderValues Values => _values;

    public HashSet<string> Keywords { get; } = [];

    /// <summary>Changes when the material is modified or destroyed.</summary>
    internal int Stamp => HashCode.Combine(_values.Stamp, Shader, Queue, CastsShadow, KeywordHash, IsDestroyed);

    /// <summary>The same for equal sets of keywords.</summary>
    internal int KeywordHash
    {
        get
        {
            var hash = 0;
            foreach (var keyword in Keywords) hash ^= keyword.GetHashCode(StringComparison.Ordinal);
            return hash;
        }
    }

    public Color Color
    {
        get => _values.GetColor("_Color");
        set => _values.SetColor("_Color", value);
    }

    private sealed class MaterialValues(Material owner) : ShaderValues
    {
        protected override ShaderValue Get(string name) =>
            TryGet(ShaderNames.Id(name), out var value) ? value : owner.Shader.Find(name)?.Default ?? default;
    }
}
