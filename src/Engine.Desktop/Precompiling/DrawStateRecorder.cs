using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Precompiling;

/// <summary>Adds the states of all draw calls to the list that <see cref="ShaderPrecompiler"/> reads, each once.</summary>
internal sealed unsafe class DrawStateRecorder
{
    private const uint Texture2D = 0x0DE1;
    private const uint BoundTexture = 0x8069;
    private const uint BoundFramebuffer = 0x8CA6;
    private const uint DrawFramebuffer = 0x8CA9;
    private const uint ColorAttachment = 0x8CE0;
    private const uint DepthAttachment = 0x8D00;
    private const uint AttachedName = 0x8CD1;
    private const uint TextureWidth = 0x1000;
    private const uint TextureHeight = 0x1001;
    private const uint InternalFormat = 0x1003;
    private const uint Blend = 0x0BE2;
    private const uint BlendSource = 0x80C9;
    private const uint BlendSourceAlpha = 0x80CB;
    private const int SourceAlpha = 0x0302;
    private const uint DepthTest = 0x0B71;
    private const uint DepthMask = 0x0B72;
    private const uint ActiveUniforms = 0x8B86;
    private const uint Sampler2D = 0x8B5E;
    private const uint Sampler2DShadow = 0x8B62;
    private const int Locations = 16;
    private const int LongestName = 128;

    private readonly string _file;
    private readonly HashSet<string> _known;
    private readonly delegate* unmanaged<uint, int*, void> _get;
    private readonly delegate* unmanaged<uint, uint, int*, void> _getAttribute;
    private readonly delegate* unmanaged<uint, uint, nint*, void> _getAttributePointer;
    private readonly delegate* unmanaged<uint, uint, uint, int*, void> _getAttachment;
    private readonly delegate* unmanaged<uint, int, uint, int*, void> _getLevel;
    private readonly delegate* unmanaged<uint, uint, float*, void> _getTextureParameter;
    private readonly delegate* unmanaged<uint, uint, int*, void> _getProgram;
    private readonly delegate* unmanaged<uint, uint, int, int*, int*, uint*, byte*, void> _getUniform;
    private readonly delegate* unmanaged<uint, int, int*, void> _getValue;

    public DrawStateRecorder(string file, Func<string, nint> find)
    {
        _file = file;
        _known = File.Exists(file) ? [.. File.ReadLines(file)] : [];
        _get = (delegate* unmanaged<uint, int*, void>)find("glGetIntegerv");
        _getAttribute = (delegate* unmanaged<uint, uint, int*, void>)find("glGetVertexAttribiv");
        _getAttributePointer = (delegate* unmanaged<uint, uint, nint*, void>)find("glGetVertexAttribPointerv");
        _getAttachment = (delegate* unmanaged<uint, uint, uint, int*, void>)find("glGetFramebufferAttachmentParameteriv");
        _getLevel = (delegate* unmanaged<uint, int, uint, int*, void>)find("glGetTexLevelParameteriv");
        _getTextureParameter = (delegate* unmanaged<uint, uint, float*, void>)find("glGetTexParameterfv");
        _getProgram = (delegate* unmanaged<uint, uint, int*, void>)find("glGetProgramiv");
        _getUniform = (delegate* unmanaged<uint, uint, int, int*, int*, uint*, byte*, void>)find("glGetActiveUniform");
        _getValue = (delegate* unmanaged<uint, int, int*, void>)find("glGetUniformiv");
    }

    /// <summary>Call before each draw call.</summary>
    public void Record()
    {
        if (GpuProgram.InUse is not { } program) return;
        var names = program.Name.Split(' ');
        var state = new DrawState(names[0], Enum.Parse<ShaderPass>(names[1]), names[2..], Target(), Options(), Attributes(), Textures(program.Id));
        var line = state.ToString();
        if (_known.Add(line)) File.AppendAllLines(_file, [line]);
    }

    private int Get(uint name)
    {
        int value;
        _get(name, &value);
        return value;
    }

    private DrawTarget Target() =>
        Get(BoundFramebuffer) == 0
            ? default
            : new DrawTarget((ColorFormat)Attached(ColorAttachment), (DepthFormat)Attached(DepthAttachment), Attached(ColorAttachment + 1) != 0);

    private int Attached(uint attachment)
    {
        int texture, format;
        _getAttachment(DrawFramebuffer, attachment, AttachedName, &texture);
        if (texture == 0) return 0;
        var bound = Get(BoundTexture);
        Rlgl.EnableTexture((uint)texture);
        _getLevel(Texture2D, 0, InternalFormat, &format);
        Rlgl.EnableTexture((uint)bound);
        return format;
    }

    private DrawOptions Options()
    {
        var blended = Get(BlendSource) != SourceAlpha ? Blending.Premultiplied :
            Get(BlendSourceAlpha) == 0 ? Blending.StraightClearingAlpha : Blending.StraightAlpha;
        return new DrawOptions(Get(Blend) == 0 ? Blending.None : blended, Get(DepthTest) != 0, Get(DepthMask) != 0);
    }

    private List<DrawAttribute> Attributes()
    {
        const uint IsEnabled = 0x8622, Size = 0x8623, Stride = 0x8624, Type = 0x8625, Buffer = 0x889F, Divisor = 0x88FE, Pointer = 0x8645;
        var attributes = new List<DrawAttribute>();
        var buffers = new List<(int Id, int Start)>();
        for (uint location = 0; location < Locations; location++)
        {
            if (Read(location, IsEnabled) == 0) continue;
            nint offset;
            _getAttributePointer(location, Pointer, &offset);
            var id = Read(location, Buffer);
            var buffer = buffers.FindIndex(known => known.Id == id);
            if (buffer < 0)
            {
                buffer = buffers.Count;
                buffers.Add((id, (int)offset));
            }

            attributes.Add(new DrawAttribute((int)location, Read(location, Size), Read(location, Type), Read(location, Stride),
                Read(location, Divisor), buffer, (int)offset - buffers[buffer].Start));
        }

        return attributes;

        int Read(uint location, uint name)
        {
            int value;
            _getAttribute(location, name, &value);
            return value;
        }
    }

    private List<DrawTexture> Textures(uint program)
    {
        var textures = new List<DrawTexture>();
        var name = stackalloc byte[LongestName];
        int uniforms;
        _getProgram(program, ActiveUniforms, &uniforms);
        for (uint i = 0; i < uniforms; i++)
        {
            int length, size, unit;
            uint type;
            _getUniform(program, i, LongestName, &length, &size, &type, name);
            if (type is not (Sampler2D or Sampler2DShadow)) continue;
            _getValue(program, Rlgl.GetLocationUniform(program, (sbyte*)name), &unit);
            Rlgl.ActiveTextureSlot(unit);
            textures.Add(Describe(new string((sbyte*)name)));
        }

        Rlgl.ActiveTextureSlot(0);
        return textures;
    }

    private DrawTexture Describe(string sampler)
    {
        var parameters = new float[DrawTexture.ParameterNames.Length];
        if (Get(BoundTexture) == 0) return new DrawTexture(sampler, 0, 0, 0, parameters);
        for (var i = 0; i < parameters.Length; i++)
            fixed (float* value = &parameters[i]) _getTextureParameter(Texture2D, DrawTexture.ParameterNames[i], value);
        return new DrawTexture(sampler, (uint)Read(InternalFormat), Representative(Read(TextureWidth)), Representative(Read(TextureHeight)), parameters);

        int Read(uint what)
        {
            int value;
            _getLevel(Texture2D, 0, what, &value);
            return value;
        }
    }

    /// <summary>A small size that is a power of two only if the given one is.</summary>
    private static int Representative(int size) => BitOperations.IsPow2(size) ? 8 : 9;
}
