using System.Numerics;
using System.Runtime.InteropServices;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Rendering;
using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Interface;

/// <summary>Makes the blurred copy of what the window shows so far, at a quarter of its size.</summary>
internal sealed partial class BackdropPainter
{
    private const int Part = 4;
    private const int ReadFramebuffer = 0x8CA8;
    private const int DrawFramebuffer = 0x8CA9;
    private const int ColorBit = 0x4000;

    /// <summary>The spread of the blur shader, in its steps.</summary>
    private const float ShaderSpread = 5;

    private readonly TargetPool _targets = new();
    private readonly PicturePass _passes = new();

    /// <summary>Leaves the program that shows the copy switched on, and the window as the place to draw.</summary>
    public GpuProgram Prepare(Painter painter, float blurPixels)
    {
        var size = EngineHost.Current.Services.Device.ScreenSize;
        var (width, height) = ((int)size.X, (int)size.Y);
        var (w, h) = (Math.Max(1, width / Part), Math.Max(1, height / Part));
        var whole = _targets.Get("below", width, height, PictureFormat.Color8);
        Rlgl.BindFramebuffer(ReadFramebuffer, 0);
        Rlgl.BindFramebuffer(DrawFramebuffer, whole.Framebuffer);
        Copy(0, 0, width, height, 0, 0, width, height, ColorBit);

        var small = _targets.Get("below, small", w, h, PictureFormat.Color8);
        var between = _targets.Get("below, between", w, h, PictureFormat.Color8);
        small.Begin();
        PicturePass.Use("Copy").SetTexture(Names.MainTexture, whole.Color);
        _passes.Draw();
        _passes.Blur("Blur", small, between, small, new Vector2(1f / w, 1f / h) * (blurPixels / Part / ShaderSpread));

        painter.BeginWindow();
        var program = PicturePass.Use("InterfaceBackdrop");
        program.SetTexture(Names.Picture, small.Color);
        program.Set(Names.PictureSize, size);
        return program;
    }

    public void Tidy() => _targets.Tidy();

    // The binding of this function has lost its parameters.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Copy(int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int mask);
}
