using System.Diagnostics;
using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Draws the frames of a moving camera, at a resolution that keeps them short. Objects only store their surfaces; a full-screen pass
/// then lights each pixel once, which small triangles would do several times. Belongs to the <see cref="CachedPainter"/>.
/// </summary>
internal sealed class MotionDraft(GpuResources resources, ScenePainter scene, TargetPool targets)
{
    /// <summary>Software drivers generate other code for sides that are a power of two.</summary>
    private static readonly PixelRect _warmUpSize = PixelRect.OfSize(60, 36);

    private readonly DraftResolution _resolution = new();
    private PixelRect _viewport;
    private GpuTarget? _image;

    /// <summary>The fraction of the full resolution.</summary>
    public float Scale => _resolution.Scale;

    /// <summary>Draws everything, moving objects too.</summary>
    /// <param name="frame">Its size is that of the targets.</param>
    /// <param name="view">The camera.</param>
    /// <param name="draft">Receives the lit objects, with depth.</param>
    /// <param name="colors">Is overwritten, like <paramref name="shapes"/>.</param>
    /// <param name="shapes">Receives normals and details.</param>
    /// <param name="image">Receives the final image, for <see cref="Stretch"/>.</param>
    public void Draw(in WorldFrame frame, CameraView view, GpuTarget draft, GpuTarget colors, GpuTarget shapes, GpuTarget image)
    {
        Gl.Finish();
        var start = Stopwatch.GetTimestamp();
        _viewport = PixelRect.OfSize(Math.Max(1, (int)(frame.Size.Width * Scale)), Math.Max(1, (int)(frame.Size.Height * Scale)));
        DrawSurfaces(frame, view, draft, colors, shapes);
        var submission = Stopwatch.GetElapsedTime(start);
        DrawLight(frame, view, draft, colors, shapes);
        Smooth(draft, image);
        Gl.Finish();
        _resolution.Adapt(submission.TotalMilliseconds, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    /// <summary>Enlarges the last frame to a target of the full size; null is the window.</summary>
    public void Stretch(GpuTarget? to, PixelRect size)
    {
        // The filter reads half a texel beyond the source rectangle, where nothing was drawn.
        var source = _viewport == size ? size : PixelRect.OfSize(_viewport.Width - 1, _viewport.Height - 1);
        Gl.Stretch(_image, source, to, size);
    }

    /// <summary>Draws a tiny frame, to compile the shaders for the first camera move: one program in each call. Returns true when all are.</summary>
    public bool WarmUp(in WorldFrame frame, CameraView view)
    {
        _viewport = _warmUpSize;
        var draft = targets.Get("warm-up", _viewport, ColorFormat.Rgba8, DepthFormat.Depth24);
        var colors = targets.Get("warm-up colors", _viewport, ColorFormat.Rgba8);
        var shapes = targets.Get("warm-up shapes", _viewport, ColorFormat.Rgba8);
        resources.CompilesLeft = 1;
        DrawSurfaces(frame, view, draft, colors, shapes);
        var isComplete = resources.CompilesLeft >= 0;
        resources.CompilesLeft = null;
        if (!isComplete) return false;
        DrawLight(frame, view, draft, colors, shapes);
        Smooth(draft, colors);
        return true;
    }

    private void DrawSurfaces(in WorldFrame frame, CameraView view, GpuTarget draft, GpuTarget colors, GpuTarget shapes)
    {
        targets.Share("surfaces", draft, colors, shapes).Begin();
        Gl.ClearDepth();
        Gl.SetViewport(_viewport);
        scene.Begin(frame, _viewport, isLive: false);
        scene.DrawSurfaces(view);
    }

    private void DrawLight(in WorldFrame frame, CameraView view, GpuTarget draft, GpuTarget colors, GpuTarget shapes)
    {
        // Without the depth that the shader reads.
        targets.Share("lit surfaces", null, draft).Begin(_viewport);
        Gl.SetViewport(_viewport);
        var program = FullscreenPass.Use("DraftLight", colors.Color);
        scene.SetUniforms(program);
        Matrix4x4.Invert(frame.View.ViewProjection, out var clipToWorld);
        program.Set(Uniforms.ClipToWorld, clipToWorld);
        program.Set(Uniforms.Background, frame.View.Background.ToVector());
        program.SetTexture(Uniforms.Shapes, shapes.Color);
        program.SetTexture(Uniforms.StaticDepth, draft.Depth);
        // Around the world there is only the backdrop, which has its own light.
        if (frame.View.ClearMode == ClearMode.Sky)
            resources.Fullscreen.Draw(DrawnWorld.Current.BoundsOf(frame.View.Layers, DrawFilter.All), frame.View.ViewProjection);
        else resources.Fullscreen.Draw();

        draft.Begin();
        Gl.SetViewport(_viewport);
        scene.DrawAroundSurfaces(view);
    }

    private void Smooth(GpuTarget draft, GpuTarget image)
    {
        _image = image;
        image.Begin(_viewport);
        FullscreenPass.Use("DraftSmoothing", draft.Color).Set(Uniforms.TargetSize, new Vector2(_viewport.Width, _viewport.Height));
        resources.Fullscreen.Draw();
    }
}
