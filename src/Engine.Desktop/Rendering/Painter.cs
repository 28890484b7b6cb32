using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Raylib_cs;
using Color = Korvex.Engine.Graphics.Color;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Draws what the engine decided: every camera's list, then the interface on top.</summary>
public sealed unsafe class Painter : IGraphics, IDisposable
{
    /// <summary>The library's own name for it.</summary>
    private const int Anisotropy = 0x3000;

    private readonly DesktopHost _host;
    private readonly List<IDrawsOnWindow> _layers = [];
    private readonly WorldPainter _world;
    private readonly CommandPainter _commands;

    internal Painter(DesktopHost host)
    {
        _host = host;
        _world = new WorldPainter(this);
        _commands = new CommandPainter(this);
    }

    /// <summary>Since the start, for measurements.</summary>
    public long DrawCalls => _world.DrawCalls;

    /// <summary>Adds something drawn over the cameras' pictures, in order.</summary>
    public void AddLayer(IDrawsOnWindow layer) => _layers.Add(layer);

    /// <summary>One picture of everything.</summary>
    public void Draw()
    {
        var isWindowDrawn = false;
        var views = CameraList.Current.Views;
        for (var i = 0; i < views.Count; i++)
        {
            var view = views[i];
            if (EngineObject.IsMissing(view.Camera.Target))
            {
                var size = _host.Device.ScreenSize;
                _world.Draw(view, (int)size.X, (int)size.Y, null);
                isWindowDrawn = true;
            }
            else Render(view);
        }

        BeginWindow();
        if (!isWindowDrawn) Wipe(Color.Black);
        foreach (var layer in _layers) layer.Draw(this);
        _world.Tidy();
    }

    public void Render(CameraView view)
    {
        var target = Target(view.Camera.Target!);
        _world.Draw(view, target.Width, target.Height, target);
    }

    public void Execute(DrawCommands commands) => _commands.Execute(commands);

    public byte[] ReadPixels(RenderTexture picture) => Target(picture).ReadPixels();

    /// <summary>Everything drawn from now on lands in the window.</summary>
    public void BeginWindow()
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)_host.Device.ScreenSize.X, (int)_host.Device.ScreenSize.Y);
    }

    /// <summary>The native number of a picture, uploaded when it is new or changed; a white one when there is none.</summary>
    public uint Upload(Texture? texture)
    {
        if (EngineObject.IsMissing(texture)) return Rlgl.GetTextureIdDefault();
        if (texture is RenderTexture picture) return Target(picture).Color;
        if (texture.Gpu is not GpuTexture copy) texture.Gpu = copy = new GpuTexture();
        copy.Update(texture);
        return copy.Id == 0 ? Rlgl.GetTextureIdDefault() : copy.Id;
    }

    /// <summary>Where a camera's picture is drawn.</summary>
    public GpuTarget Target(RenderTexture picture)
    {
        if (picture.Gpu is GpuTarget known) return known;
        var target = new GpuTarget(picture.Width, picture.Height, picture.Format, picture.DepthBits > 0);
        if (picture.Anisotropy > 1) Rlgl.TextureParameters(target.Color, Anisotropy, picture.Anisotropy);
        picture.Gpu = target;
        return target;
    }

    public void Dispose() => _world.Release();

    internal static void Wipe(Color color)
    {
        Rlgl.EnableDepthMask();
        var bytes = Vector4.Clamp(color.ToVector(), Vector4.Zero, Vector4.One) * 255;
        Rlgl.ClearColor((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)bytes.W);
        Rlgl.ClearScreenBuffers();
    }

    // The library always clears colour and depth together; what shall stay is protected by its mask.
    internal static void WipeColor(Color color)
    {
        Rlgl.DisableDepthMask();
        var bytes = Vector4.Clamp(color.ToVector(), Vector4.Zero, Vector4.One) * 255;
        Rlgl.ClearColor((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)bytes.W);
        Rlgl.ClearScreenBuffers();
        Rlgl.EnableDepthMask();
    }

    internal static void WipeDepth()
    {
        Rlgl.EnableDepthMask();
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    internal void ReadWindow(Span<byte> into, int width, int height)
    {
        BeginWindow();
        var pixels = Rlgl.ReadScreenPixels(width, height);
        new ReadOnlySpan<byte>(pixels, width * height * 4).CopyTo(into);
        Raylib.MemFree(pixels);
    }
}
