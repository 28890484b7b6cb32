using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>The variants of one shader, each compiled when it is first needed. Shaders with the same source share a set.</summary>
internal sealed class ProgramSet : IGpuCopy
{
    private const int AnyLevel = -1;

    /// <summary>In the shaders of full-screen passes.</summary>
    private const string FullscreenMark = "#define FULLSCREEN";

    private const string BrokenVertex = """
        #version 330
        layout(location = 0) in vec3 position;
        layout(location = 8) in vec4 placement0;
        layout(location = 9) in vec4 placement1;
        layout(location = 10) in vec4 placement2;
        layout(location = 11) in vec4 placement3;
        uniform mat4 viewProjection;
        void main() { gl_Position = viewProjection * mat4(placement0, placement1, placement2, placement3) * vec4(position, 1.0); }
        """;

    private const string BrokenFragment = """
        #version 330
        out vec4 result;
        void main() { result = vec4(3.0, 0.0, 2.4, 1.0); }
        """;

    private static readonly Dictionary<string, ProgramSet> _bySource = [];
    private static GpuProgram? _broken;

    private readonly Dictionary<(ShaderPass Pass, int Quality, int Keywords, string? Variant), GpuProgram> _programs = [];
    private readonly Shader _shader;
    private readonly bool _readsQuality;
    private int _users;
    private bool _isBroken;

    private ProgramSet(Shader shader)
    {
        _shader = shader;
        _readsQuality = ShaderDefines.ReadsQuality(shader);
    }

    /// <summary>A program that does not compile is reported once and replaced by bright pink.</summary>
    public static GpuProgram For(Shader shader, ShaderPass pass) => Of(shader).Get(pass, null, null);

    /// <summary>The program with a material's keywords, and one more symbol if <paramref name="variant"/> names one.</summary>
    public static GpuProgram For(Material material, ShaderPass pass, string? variant = null) => Of(material.Shader).Get(pass, material, variant);

    public static bool IsCompiled(Material material, ShaderPass pass)
    {
        var set = Of(material.Shader);
        return set._programs.ContainsKey((pass, set.LevelFor(pass), material.KeywordHash, null));
    }

    /// <summary>A small program with the attributes of meshes, in this thread's context.</summary>
    public static uint LinkPlaceholder() => GpuProgram.Link("the placeholder", BrokenVertex, BrokenFragment);

    public static (string Vertex, string Fragment) SourcesOf(Shader shader, ShaderPass pass, int quality, IEnumerable<string> keywords)
    {
        var defines = ShaderDefines.For(pass, Quality.Presets[quality]);
        defines.AddRange(keywords);
        var (vertex, fragment) = (shader.Source(ShaderStage.Vertex, defines), shader.Source(ShaderStage.Fragment, defines));
        return Gl.IsSoftware && shader.Text.Contains(FullscreenMark, StringComparison.Ordinal) ? FlatUniforms.Apply(vertex, fragment) : (vertex, fragment);
    }

    /// <summary>Frees the programs of all but the current quality level. A software driver holds several megabytes for each.</summary>
    public static void ReleaseOtherLevels()
    {
        foreach (var set in _bySource.Values) set.Release(static level => level != AnyLevel && level != Quality.Level);
    }

    public void Release()
    {
        if (--_users > 0) return;
        Release(static _ => true);
        _bySource.Remove(_shader.Text);
    }

    private static ProgramSet Of(Shader shader)
    {
        if (shader.Gpu is ProgramSet known) return known;
        if (!_bySource.TryGetValue(shader.Text, out var set)) _bySource[shader.Text] = set = new ProgramSet(shader);
        set._users++;
        shader.Gpu = set;
        return set;
    }

    private void Release(Func<int, bool> isReleasedLevel)
    {
        foreach (var (key, program) in _programs)
        {
            if (!isReleasedLevel(key.Quality)) continue;
            if (!ReferenceEquals(program, _broken)) program.Release();
            _programs.Remove(key);
        }
    }

    private int LevelFor(ShaderPass pass) => _readsQuality && ShaderDefines.DependsOnQuality(pass) ? Quality.Level : AnyLevel;

    private GpuProgram Get(ShaderPass pass, Material? material, string? variant)
    {
        var quality = LevelFor(pass);
        var key = (Pass: pass, Quality: quality, Keywords: material?.KeywordHash ?? 0, Variant: variant);
        if (_programs.TryGetValue(key, out var program)) return program;
        while (!_isBroken)
        {
            if (Compile(pass, quality, material, variant) is { } compiled)
            {
                if (quality != key.Quality) LowerQuality(quality);
                return _programs[key with { Quality = quality }] = compiled;
            }

            // A driver may refuse only the long programs of a high level.
            _isBroken = quality <= 0;
            quality--;
        }

        _broken ??= GpuProgram.Compile("the placeholder", BrokenVertex, BrokenFragment);
        return _programs[key] = _broken ?? throw new InvalidOperationException("The graphics driver cannot compile any shader.");
    }

    private void LowerQuality(int level)
    {
        var name = Quality.Presets[level].Name;
        EngineLog.Warning($"The game goes on with the quality level {name}, because the graphics driver refuses {_shader.Name} at a higher one.");
        Quality.LimitTo(level);
    }

    private GpuProgram? Compile(ShaderPass pass, int quality, Material? material, string? variant)
    {
        if (_shader.Text.Length == 0) return null;
        List<string> keywords = [.. material?.Keywords ?? []];
        if (variant is not null) keywords.Add(variant);
        var (vertex, fragment) = SourcesOf(_shader, pass, Math.Max(quality, 0), keywords);
        return GpuProgram.Compile(string.Join(' ', [_shader.Name, $"{pass}", .. keywords]), vertex, fragment);
    }
}
