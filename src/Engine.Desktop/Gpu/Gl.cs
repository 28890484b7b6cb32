using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Gpu;

/// <summary>How a pass combines its output with the target.</summary>
internal enum Blending
{
    None,
    StraightAlpha,
    Premultiplied,

    /// <summary>Like <see cref="StraightAlpha"/>, but what is drawn lowers the target's alpha.</summary>
    StraightClearingAlpha,
}

/// <summary>The OpenGL calls that Raylib does not expose, and render state in the terms the renderer needs.</summary>
internal static unsafe class Gl
{
    private const uint ColorBit = 0x4000;
    private const uint DepthBit = 0x100;
    private const uint BothFramebuffers = 0x8D40;
    private const uint ReadFramebuffer = 0x8CA8;
    private const uint DrawFramebuffer = 0x8CA9;
    private const uint Texture2D = 0x0DE1;
    private const uint SeamlessCubeMaps = 0x884F;
    private const uint CullFace = 0x0B44;
    private const uint DepthTest = 0x0B71;
    private const uint Blend = 0x0BE2;
    private const uint ScissorTest = 0x0C11;
    private const uint Clockwise = 0x0900;
    private const uint LessOrEqual = 0x0203;
    private const uint Zero = 0;
    private const uint One = 1;
    private const uint SourceAlpha = 0x0302;
    private const uint OneMinusSourceAlpha = 0x0303;
    private const uint Triangles = 4;
    private const uint UnsignedInt = 0x1405;
    private const uint Nearest = 0x2600;
    private const uint Linear = 0x2601;
    private const uint Rgba = 0x1908;
    private const uint Rgba8 = 0x8058;
    private const uint MaxLevel = 0x813D;
    private const uint DepthComponent = 0x1902;
    private const uint UnsignedByte = 0x1401;
    private const uint RendererName = 0x1F01;
    private const uint VersionName = 0x1F02;
    private const uint LargestTexture = 0x0D33;
    private const uint ProgramBinaryFormats = 0x87FE;
    private const uint NoBuffer = 0;
    private const uint DedicatedVideoMemoryNvx = 0x9047;
    private const uint FreeTextureMemoryAti = 0x87FC;
    private const uint CommandsComplete = 0x9117;
    private const uint CompareMode = 0x884C;
    private const uint CompareToTexture = 0x884E;
    private const uint Red = 0x1903;
    private const uint Float = 0x1406;

    private static readonly nint[] _batchFences = new nint[2];
    private static int _nextFence;

    private static delegate* unmanaged<uint, uint, nint> _fenceSync;
    private static delegate* unmanaged<nint, uint, ulong, uint> _clientWaitSync;
    private static delegate* unmanaged<nint, void> _deleteSync;
    private static delegate* unmanaged<uint, void> _deleteShader;
    private static delegate* unmanaged<uint, uint, void> _detachShader;
    private static delegate* unmanaged<uint, int*, void> _getIntegerv;
    private static delegate* unmanaged<uint, sbyte*> _getString;
    private static delegate* unmanaged<void> _finish;
    private static delegate* unmanaged<void> _flush;
    private static delegate* unmanaged<uint, void> _enable;
    private static delegate* unmanaged<uint, void> _disable;
    private static delegate* unmanaged<uint, void> _clear;
    private static delegate* unmanaged<uint, void> _frontFace;
    private static delegate* unmanaged<uint, void> _depthFunc;
    private static delegate* unmanaged<byte, void> _depthMask;
    private static delegate* unmanaged<float, float, float, float, void> _clearColor;
    private static delegate* unmanaged<int, int, int, int, void> _scissor;
    private static delegate* unmanaged<uint, uint, uint, uint, void> _blendFuncSeparate;
    private static delegate* unmanaged<uint, uint, void> _bindFramebuffer;
    private static delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> _blitFramebuffer;
    private static delegate* unmanaged<uint, int, uint, nint, int, void> _drawElementsInstanced;
    private static delegate* unmanaged<uint, void> _drawBuffer;
    private static delegate* unmanaged<uint, void> _readBuffer;
    private static delegate* unmanaged<int, uint*, void> _genTextures;
    private static delegate* unmanaged<uint, uint, void> _bindTexture;
    private static delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void> _texImage2D;
    private static delegate* unmanaged<uint, uint, float, void> _texParameter;
    private static delegate* unmanaged<int, int, int, int, uint, uint, void*, void> _readPixels;

    /// <summary>Whether the driver is one of Mesa's software rasterizers.</summary>
    public static bool IsSoftware { get; private set; }

    /// <summary>The name and version of the window's driver.</summary>
    public static string Driver { get; private set; } = "";

    /// <summary>Whether this is a software driver that keeps compiled shaders on the disk.</summary>
    public static bool KeepsPrograms { get; private set; }

    /// <summary>Called before each draw call, with the state that it uses.</summary>
    public static Action? Drawing { get; set; }

    /// <summary>The largest width and height of a texture or render target.</summary>
    public static int MaxTextureSize { get; private set; }

    /// <summary>Call once, after Raylib has set its own default state.</summary>
    public static void Load(Func<string, nint> find)
    {
        Array.Clear(_batchFences);
        _fenceSync = (delegate* unmanaged<uint, uint, nint>)find("glFenceSync");
        _clientWaitSync = (delegate* unmanaged<nint, uint, ulong, uint>)find("glClientWaitSync");
        _deleteSync = (delegate* unmanaged<nint, void>)find("glDeleteSync");
        _deleteShader = (delegate* unmanaged<uint, void>)find("glDeleteShader");
        _detachShader = (delegate* unmanaged<uint, uint, void>)find("glDetachShader");
        _getIntegerv = (delegate* unmanaged<uint, int*, void>)find("glGetIntegerv");
        _finish = (delegate* unmanaged<void>)find("glFinish");
        _flush = (delegate* unmanaged<void>)find("glFlush");
        _enable = (delegate* unmanaged<uint, void>)find("glEnable");
        _disable = (delegate* unmanaged<uint, void>)find("glDisable");
        _clear = (delegate* unmanaged<uint, void>)find("glClear");
        _frontFace = (delegate* unmanaged<uint, void>)find("glFrontFace");
        _depthFunc = (delegate* unmanaged<uint, void>)find("glDepthFunc");
        _depthMask = (delegate* unmanaged<byte, void>)find("glDepthMask");
        _clearColor = (delegate* unmanaged<float, float, float, float, void>)find("glClearColor");
        _scissor = (delegate* unmanaged<int, int, int, int, void>)find("glScissor");
        _blendFuncSeparate = (delegate* unmanaged<uint, uint, uint, uint, void>)find("glBlendFuncSeparate");
        _bindFramebuffer = (delegate* unmanaged<uint, uint, void>)find("glBindFramebuffer");
        _blitFramebuffer = (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)find("glBlitFramebuffer");
        _drawElementsInstanced = (delegate* unmanaged<uint, int, uint, nint, int, void>)find("glDrawElementsInstanced");
        _drawBuffer = (delegate* unmanaged<uint, void>)find("glDrawBuffer");
        _readBuffer = (delegate* unmanaged<uint, void>)find("glReadBuffer");
        _genTextures = (delegate* unmanaged<int, uint*, void>)find("glGenTextures");
        _bindTexture = (delegate* unmanaged<uint, uint, void>)find("glBindTexture");
        _texImage2D = (delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void>)find("glTexImage2D");
        _texParameter = (delegate* unmanaged<uint, uint, float, void>)find("glTexParameterf");
        _readPixels = (delegate* unmanaged<int, int, int, int, uint, uint, void*, void>)find("glReadPixels");
        _getString = (delegate* unmanaged<uint, sbyte*>)find("glGetString");
        Driver = ReadDriver();
        IsSoftware = Driver.Contains("llvmpipe", StringComparison.Ordinal) || Driver.Contains("softpipe", StringComparison.Ordinal);
        int largest;
        _getIntegerv(LargestTexture, &largest);
        MaxTextureSize = largest;
        var formats = 0;
        if (IsSoftware) _getIntegerv(ProgramBinaryFormats, &formats); // others may have no more than OpenGL 3.3, which does not know it
        KeepsPrograms = formats > 0;
        SetUp();
    }

    /// <summary>The name and version of the driver of this thread's context.</summary>
    public static string ReadDriver() => $"{new string(_getString(RendererName))} {new string(_getString(VersionName))}";

    /// <summary>The state that never changes, for this thread's context.</summary>
    public static void SetUp()
    {
        // Raylib switches this on in the window's context, and a software driver generates other code for it.
        _enable(SeamlessCubeMaps);
        _frontFace(Clockwise);
        _depthFunc(LessOrEqual);
    }

    /// <summary>The video memory in megabytes: 0 for a software driver, null when the driver does not report it.</summary>
    public static int? VideoMemory(Func<string, bool> hasExtension)
    {
        if (IsSoftware) return 0;
        var kilobytes = stackalloc int[4] { 0, 0, 0, 0 };
        if (hasExtension("GL_NVX_gpu_memory_info")) _getIntegerv(DedicatedVideoMemoryNvx, kilobytes);
        else if (hasExtension("GL_ATI_meminfo")) _getIntegerv(FreeTextureMemoryAti, kilobytes);
        return kilobytes[0] > 0 ? kilobytes[0] / 1024 : null;
    }

    /// <summary>Waits until everything submitted has been drawn. Needed to time rendering.</summary>
    public static void Finish() => _finish();

    /// <summary>
    /// Lets a software driver rasterize what has been submitted while this thread transforms further vertices. It waits when it is
    /// too far ahead, because every queued batch holds megabytes of set-up triangles.
    /// </summary>
    public static void SubmitBatch()
    {
        if (!IsSoftware) return;
        ref var oldest = ref _batchFences[_nextFence];
        if (oldest != 0)
        {
            _clientWaitSync(oldest, 0, ulong.MaxValue);
            _deleteSync(oldest);
        }

        oldest = _fenceSync(CommandsComplete, 0);
        _nextFence = (_nextFence + 1) % _batchFences.Length;
        _flush();
    }

    /// <summary>Hands over what has been submitted, without waiting for it.</summary>
    public static void Flush() => _flush();

    public static void SetDepth(bool tests, bool writes)
    {
        Switch(DepthTest, tests);
        _depthMask(writes ? (byte)1 : (byte)0);
    }

    public static void SetCulling(bool cullsBackFaces) => Switch(CullFace, cullsBackFaces);

    /// <summary>The target's alpha accumulates coverage, so a transparent target ends up premultiplied.</summary>
    public static void SetBlending(Blending blending)
    {
        Switch(Blend, blending != Blending.None);
        if (blending == Blending.None) return;
        _blendFuncSeparate(blending == Blending.Premultiplied ? One : SourceAlpha, OneMinusSourceAlpha,
            blending == Blending.StraightClearingAlpha ? Zero : One, OneMinusSourceAlpha);
    }

    public static void SetViewport(PixelRect region) => Raylib_cs.Rlgl.Viewport(region.Left, region.Bottom, region.Width, region.Height);

    /// <summary>Restricts drawing and clearing to a rectangle; null disables the scissor test.</summary>
    public static void SetScissor(PixelRect? region)
    {
        Switch(ScissorTest, region is not null);
        if (region is { } rect) _scissor(rect.Left, rect.Bottom, rect.Width, rect.Height);
    }

    public static void Clear(Color color) => Clear(color, ColorBit | DepthBit);

    public static void ClearColor(Color color) => Clear(color, ColorBit);

    public static void ClearDepth() => Clear(default, DepthBit);

    /// <summary>Copies colour between targets of the same size; a null target is the window. Disables the scissor test.</summary>
    public static void Copy(GpuTarget? from, GpuTarget? to, PixelRect region) => Blit(from, region, to, region, ColorBit, Nearest);

    public static void Stretch(GpuTarget? from, PixelRect source, GpuTarget? to, PixelRect destination) =>
        Blit(from, source, to, destination, ColorBit, source == destination ? Nearest : Linear);

    /// <summary>
    /// Whether the window's back buffer has exactly this size. OpenGL cannot be asked, but Mesa does not write to memory for pixels
    /// that are outside the buffer.
    /// </summary>
    public static bool IsBackBufferOfSize(PixelRect size)
    {
        const float Unwritten = -1;
        var corner = stackalloc float[4] { Unwritten, Unwritten, Unwritten, Unwritten };
        _bindFramebuffer(ReadFramebuffer, 0);
        _readPixels(size.Right - 1, size.Top - 1, 2, 2, Red, Float, corner);
        return corner[0] != Unwritten && corner[1] == Unwritten && corner[2] == Unwritten;
    }

    /// <summary>Draws a range of the bound 32-bit index buffer.</summary>
    public static void DrawInstanced(int firstIndex, int indexCount, int instances)
    {
        Drawing?.Invoke();
        _drawElementsInstanced(Triangles, indexCount, UnsignedInt, firstIndex * sizeof(int), instances);
    }

    /// <summary>An RGBA8 texture. Without the number of its mipmaps a driver may allocate it a second time when they are generated.</summary>
    public static uint CreateTexture(int width, int height, byte* pixels, int mipmaps)
    {
        uint id;
        _genTextures(1, &id);
        _bindTexture(Texture2D, id);
        _texParameter(Texture2D, MaxLevel, mipmaps);
        _texImage2D(Texture2D, 0, Rgba8, width, height, 0, Rgba, UnsignedByte, pixels);
        _bindTexture(Texture2D, 0);
        return id;
    }

    /// <summary>Replaces one of the smaller levels of an RGBA8 texture.</summary>
    public static void SetMipmap(uint texture, int level, int width, int height, uint* pixels)
    {
        _bindTexture(Texture2D, texture);
        _texImage2D(Texture2D, level, Rgba8, width, height, 0, Rgba, UnsignedByte, pixels);
        _bindTexture(Texture2D, 0);
    }

    /// <summary>An uninitialized texture of a sized internal format.</summary>
    public static uint CreateTexture(int width, int height, uint internalFormat, bool isDepth)
    {
        uint id;
        _genTextures(1, &id);
        _bindTexture(Texture2D, id);
        _texImage2D(Texture2D, 0, internalFormat, width, height, 0, isDepth ? DepthComponent : Rgba, UnsignedByte, null);
        _bindTexture(Texture2D, 0);
        return id;
    }

    public static void SetTextureParameter(uint texture, uint parameter, float value)
    {
        _bindTexture(Texture2D, texture);
        _texParameter(Texture2D, parameter, value);
        _bindTexture(Texture2D, 0);
    }

    /// <summary>Before OpenGL 4.1 a framebuffer without a colour texture is incomplete unless it says that it has none.</summary>
    public static void DisableColorBuffers(uint framebuffer)
    {
        _bindFramebuffer(BothFramebuffers, framebuffer);
        _drawBuffer(NoBuffer);
        _readBuffer(NoBuffer);
        _bindFramebuffer(BothFramebuffers, 0);
    }

    /// <summary>Frees a compiled stage, which a linked program no longer needs. Either id may be 0.</summary>
    public static void DeleteShader(uint shader, uint program)
    {
        if (program != 0) _detachShader(program, shader);
        _deleteShader(shader);
    }

    /// <summary>Makes a depth texture readable through sampler2DShadow.</summary>
    public static void EnableDepthComparison(uint texture) => SetTextureParameter(texture, CompareMode, CompareToTexture);

    private static void Switch(uint capability, bool isOn)
    {
        if (isOn) _enable(capability);
        else _disable(capability);
    }

    private static void Clear(Color color, uint buffers)
    {
        _depthMask(1);
        _clearColor(color.R, color.G, color.B, color.A);
        _clear(buffers);
    }

    private static void Blit(GpuTarget? from, PixelRect source, GpuTarget? to, PixelRect destination, uint buffers, uint filter)
    {
        SetScissor(null);
        _bindFramebuffer(ReadFramebuffer, from?.Framebuffer ?? 0);
        _bindFramebuffer(DrawFramebuffer, to?.Framebuffer ?? 0);
        _blitFramebuffer(source.Left, source.Bottom, source.Right, source.Top,
            destination.Left, destination.Bottom, destination.Right, destination.Top, buffers, filter);
    }
}
