using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>The variants of one shader, each compiled when it is first needed.</summary>
internal sealed class ProgramSet : IGpuCopy
{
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

    private static GpuProgram? _broken;

    private readonly Dictionary<(ShaderPass Pass, int Quality, int Keywords, string? Variant), GpuProgram> _programs = [];
    private readonly Shader _shader;
    private readonly bool _readsQuality;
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

    public void Release()
    {
        foreach (var program in _programs.Values)
            if (!ReferenceEquals(program, _broken)) program.Release();
        _programs.Clear();
    }

    private static ProgramSet Of(Shader shader)
    {
        if (shader.Gpu is not ProgramSet set) shader.Gpu = set = new ProgramSet(shader);
        return set;
    }

    private GpuProgram Get(ShaderPass pass, Material? material, string? variant)
    {
        var quality = _readsQuality && ShaderDefines.DependsOnQuality(pass) ? Quality.Level : 0;
        var key = (pass, quality, material?.KeywordHash ?? 0, variant);
        if (_programs.TryGetValue(key, out var program)) return program;
        var defines = ShaderDefines.For(pass, Quality.Presets[quality]);
        if (material is not null) defines.AddRange(material.Keywords);
        if (variant is not null) defines.Add(variant);
        return _programs[key] = Compile(defines);
    }

    private GpuProgram Compile(List<string> defines)
    {
        var program = _shader.Text.Length == 0 || _isBroken
            ? null
            : GpuProgram.Compile(_shader.Name, _shader.Source(ShaderStage.Vertex, defines), _shader.Source(ShaderStage.Fragment, defines));
        _isBroken = program is null;
        return program ?? (_broken ??= GpuProgram.Compile("the placeholder", BrokenVertex, BrokenFragment))
            ?? throw new InvalidOperationException("The graphics driver cannot compile any shader.");
    }
}
