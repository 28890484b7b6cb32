using System.Numerics;
using System.Text;
using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>A linked shader program. Uniforms are set by their <see cref="ShaderNames"/> id while it is bound.</summary>
internal sealed unsafe class GpuProgram : IGpuCopy
{
    private const int VertexStage = 0x8B31;
    private const int FragmentStage = 0x8B30;
    private const int Unknown = -2;

    /// <summary>Unit 0 is reserved for uploads, which would otherwise replace a texture that is bound for drawing.</summary>
    private const int FirstUnit = 1;

    /// <summary>Textures shared by a whole pass have fixed units, so that they survive a change of program.</summary>
    private static readonly int[] _shared =
        [.. new[] { "shadowMap", "draftShadowMap", "movingShadowMap", "nearMap", "wideMap", "occlusionMap" }.Select(ShaderNames.Id)];

    private int[] _locations = [];
    private int[] _units = [];
    private int _unitCount = FirstUnit + _shared.Length;

    private GpuProgram(string name, uint id)
    {
        Name = name;
        Id = id;
    }

    ~GpuProgram() => Release();

    /// <summary>The program that the next draw call uses.</summary>
    public static GpuProgram? InUse { get; private set; }

    public string Name { get; }

    public uint Id { get; private set; }

    /// <summary>Returns null and logs the driver's messages when compiling or linking fails.</summary>
    public static GpuProgram? Compile(string name, string vertexSource, string fragmentSource) =>
        Link(name, vertexSource, fragmentSource) is var id and not 0 ? new GpuProgram(name, id) : null;

    /// <summary>Creates a program in this thread's context, which the caller owns. Returns 0 and logs the driver's messages on failure.</summary>
    public static uint Link(string name, string vertexSource, string fragmentSource)
    {
        using var messages = DriverLog.Capture();
        var vertex = CompileStage(vertexSource, VertexStage);
        var fragment = vertex == 0 ? 0 : CompileStage(fragmentSource, FragmentStage);
        var program = fragment == 0 ? 0 : Rlgl.LoadShaderProgram(vertex, fragment);
        Gl.DeleteShader(vertex, program);
        Gl.DeleteShader(fragment, program);
        if (program != 0 && !messages.HasErrors) return program;
        EngineLog.Error($"Shader {name} does not compile: {ShaderReader.NameFiles(messages.Text, fragmentSource)}");
        return 0;
    }

    public void Use()
    {
        Rlgl.EnableShader(Id);
        InUse = this;
    }

    public bool Has(int name) => Location(name) >= 0;

    public void Set(int name, float value) => Set(name, &value, ShaderUniformDataType.Float);

    public void Set(int name, int value) => Set(name, &value, ShaderUniformDataType.Int);

    public void Set(int name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);

    public void Set(int name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);

    public void Set(int name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4);

    /// <summary>Takes a row-vector matrix; the shader computes matrix * vector.</summary>
    public void Set(int name, in Matrix4x4 value)
    {
        var location = Location(name);
        if (location >= 0) Rlgl.SetUniformMatrix(location, Matrix4x4.Transpose(value));
    }

    /// <summary>Binds a native texture to the sampler of that name.</summary>
    public void SetTexture(int name, uint texture)
    {
        var location = Location(name);
        if (location < 0) return;
        var unit = _units[name];
        if (unit < 0)
        {
            var shared = Array.IndexOf(_shared, name);
            _units[name] = unit = shared >= 0 ? FirstUnit + shared : _unitCount++;
            Rlgl.SetUniform(location, &unit, (int)ShaderUniformDataType.Int, 1);
        }

        Rlgl.ActiveTextureSlot(unit);
        Rlgl.EnableTexture(texture);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Release()
    {
        GpuDeleteQueue.Add(GpuHandle.Program, Id);
        Id = 0;
        GC.SuppressFinalize(this);
    }

    private void Set(int name, void* value, ShaderUniformDataType kind)
    {
        var location = Location(name);
        if (location >= 0) Rlgl.SetUniform(location, value, (int)kind, 1);
    }

    private int Location(int name)
    {
        if (name >= _locations.Length)
        {
            var old = _locations.Length;
            Array.Resize(ref _locations, Math.Max(64, name * 2));
            Array.Resize(ref _units, _locations.Length);
            Array.Fill(_locations, Unknown, old, _locations.Length - old);
            Array.Fill(_units, -1, old, _units.Length - old);
        }

        if (_locations[name] != Unknown) return _locations[name];
        fixed (byte* text = Encoding.UTF8.GetBytes(ShaderNames.Name(name) + "\0"))
            return _locations[name] = Rlgl.GetLocationUniform(Id, (sbyte*)text);
    }

    private static uint CompileStage(string source, int stage)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes(source + "\0")) return Rlgl.CompileShader((sbyte*)text, stage);
    }
}
