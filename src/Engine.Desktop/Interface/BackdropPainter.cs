using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Rendering;

namespace Korvex.Engine.Desktop.Interface;

/// <summary>Makes a blurred, downscaled copy of the frame rendered so far.</summary>
internal sealed class BackdropPainter(GpuResources resources)
{
    private const int Downscale = 4;

    /// <summary>The standard deviation of the blur shader, in its steps.</summary>
    private const float StepsPerDeviation = 5;

    private readonly TargetPool _targets = new();

    /// <summary>Returns the bound program that shows the copy, and leaves the window bound.</summary>
    public GpuProgram Prepare(float blurPixels)
    {
        var window = resources.Window;
        var size = PixelRect.OfSize(Math.Max(1, window.Width / Downscale), Math.Max(1, window.Height / Downscale));
        var small = _targets.Get("small", size, ColorFormat.Rgba8);
        var between = _targets.Get("between", size, ColorFormat.Rgba8);
        Gl.Stretch(null, window, small, size);
        resources.Fullscreen.Blur(small, between, small, new Vector2(blurPixels / StepsPerDeviation) / new Vector2(window.Width, window.Height), size);

        resources.Begin(null);
        var program = FullscreenPass.Use("InterfaceBackdrop", small.Color);
        program.Set(Uniforms.TargetSize, new Vector2(window.Width, window.Height));
        return program;
    }

    public void ReleaseUnused() => _targets.ReleaseUnused();
}
