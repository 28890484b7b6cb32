using Korvex.Engine.Desktop.Gpu;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Draws what the engine decided: every camera's list, then the interface on top.</summary>
public sealed unsafe class Renderer(DesktopHost host) : IDisposable
{
    private readonly List<IDrawsOnWindow> _layers = [];

    /// <summary>Adds something drawn over the cameras' pictures, in order.</summary>
    public void AddLayer(IDrawsOnWindow layer) => _layers.Add(layer);

    /// <summary>One picture of everything.</summary>
    public void Draw()
    {
        BeginWindow();
        Rlgl.ClearColor(208, 220, 222, 255);
        Rlgl.ClearScreenBuffers();
        foreach (var layer in _layers) layer.Draw(this);
    }

    /// <summary>Everything drawn from now on lands in the window.</summary>
    public void BeginWindow()
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)host.Device.ScreenSize.X, (int)host.Device.ScreenSize.Y);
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
        if (picture.Gpu is not GpuTarget target)
            picture.Gpu = target = new GpuTarget(picture.Width, picture.Height, picture.Format, picture.DepthBits > 0);
        return target;
    }

    internal void ReadWindow(Span<byte> into, int width, int height)
    {
        BeginWindow();
        var pixels = Rlgl.ReadScreenPixels(width, height);
        new ReadOnlySpan<byte>(pixels, width * height * 4).CopyTo(into);
        Raylib.MemFree(pixels);
    }

    public void Dispose()
    {
    }
}
