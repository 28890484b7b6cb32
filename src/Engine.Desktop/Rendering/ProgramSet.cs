using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>A shader compiled for the passes, keywords and qualities in which it has been needed so far.</summary>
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

    private readonly Dictionary<(ShaderPass Pass, int Quality, int Keywords), GpuProgram> _programs = [];
    private bool _isBroken;

    /// <summary>The program for a pass. One that does not compile is reported once and replaced by bright pink.</summary>
    public static GpuProgram For(Shader shader, ShaderPass pass, HashSet<string>? keywords = null)
    {
        if (shader.Gpu is not ProgramSet set) shader.Gpu = set = new ProgramSet();
        var words = 0;
        if (keywords is not null)
            foreach (var keyword in keywords)
                words ^= keyword.GetHashCode(StringComparison.Ordinal);
        var key = (pass, Quality.Level, words);
        if (set._programs.TryGetValue(key, out var program)) return program;
        return set._programs[key] = set.Compile(shader, pass, keywords);
    }

    public void Release()
    {
        foreach (var program in _programs.Values)
            if (!ReferenceEquals(program, _broken)) program.Release();
        _programs.Clear();
    }

    private GpuProgram Compile(Shader shader, ShaderPass pass, HashSet<string>? keywords)
    {
        var defines = ShaderDefines.For(pass, Quality.Current);
        if (keywords is not null) defines.AddRange(keywords);
        var program = shader.Text.Length == 0 || _isBroken
            ? null
            : GpuProgram.Compile(shader.Name, shader.Source(ShaderStage.Vertex, defines), shader.Source(ShaderStage.Fragment, defines));
        _isBroken = program is null;
        return program ?? (_broken ??= GpuProgram.Compile("the placeholder", BrokenVertex, BrokenFragment))
            ?? throw new InvalidOperationException("The graphics driver compiles no shader at all.");
    }
}
