using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>The passes of the full look, in order.</summary>
internal enum FullStage
{
    DepthPrepass,
    Occlusion,
    OcclusionBlurX,
    OcclusionBlurY,
    Lighting,
    BloomX,
    BloomY,
    ToneMap,
    Output,
}

/// <summary>
/// Draws the full look of the current quality level: all at once, or stage by stage and region by region for the cached path.
/// Both give the same pixels.
/// </summary>
internal sealed class FullPainter(GpuResources resources)
{
    private const float BloomThreshold = 2.2f;
    private const int BloomDownscale = 4;

    private readonly ScenePainter _scene = new(resources);
    private WorldFrame _frame;
    private QualityPreset _quality = Quality.Presets[0];

    public TargetPool Targets { get; } = new();

    private bool HasPrepass => _quality.OcclusionTaps > 0;

    private bool HasBloom => _quality.HasBloom && _frame.Light.Bloom > 0;

    private Vector2 Size => new(_frame.Size.Width, _frame.Size.Height);

    private PixelRect Supersampled => PixelRect.OfSize((int)(Size.X * _quality.Scale), (int)(Size.Y * _quality.Scale));

    private PixelRect BloomSize => PixelRect.OfSize(Math.Max(1, _frame.Size.Width / BloomDownscale), Math.Max(1, _frame.Size.Height / BloomDownscale));

    private GpuTarget LinearDepth => Targets.Get("linear depth", Supersampled, ColorFormat.Float, DepthFormat.Depth24);

    private GpuTarget Occlusion => Targets.Get("occlusion", _frame.Size, ColorFormat.RgHalf);

    private GpuTarget OcclusionBetween => Targets.Get("occlusion, between", _frame.Size, ColorFormat.RgHalf);

    private GpuTarget Lit => Targets.Get("lit", Supersampled, _quality.HasPostAntialiasing ? ColorFormat.Rgba8 : ColorFormat.RgbaHalf,
        DepthFormat.Depth24, HasPrepass ? LinearDepth : null);

    private GpuTarget BloomBetween => Targets.Get("bloom, between", BloomSize, ColorFormat.RgbaHalf);

    private GpuTarget Bloom => Targets.Get("bloom", BloomSize, ColorFormat.RgbaHalf);

    private GpuTarget ToneMapped => Targets.Get("tone-mapped", _frame.Size, ColorFormat.Rgba8);

    public void Begin(in WorldFrame frame)
    {
        _frame = frame;
        _quality = Quality.Current;
    }

    public bool Uses(FullStage stage) => stage switch
    {
        <= FullStage.OcclusionBlurY => HasPrepass,
        FullStage.BloomX or FullStage.BloomY => HasBloom,
        FullStage.ToneMap => !_quality.HasPostAntialiasing,
        _ => true,
    };

    /// <summary>Draws everything a camera sees; a null output is the window.</summary>
    public void DrawAll(CameraView view, GpuTarget? output)
    {
        for (var stage = FullStage.DepthPrepass; stage <= FullStage.Output; stage++)
            if (Uses(stage)) Draw(stage, _frame.Size, view, output);
    }

    /// <summary>Runs one stage for the still world in a region of the output. The earlier stages must be complete around it.</summary>
    public void DrawStill(FullStage stage, PixelRect region, GpuTarget output) => Draw(stage, region, null, output);

    public void Release()
    {
        Targets.Release();
        _scene.Release();
    }

    private void Draw(FullStage stage, PixelRect region, CameraView? live, GpuTarget? output)
    {
        switch (stage)
        {
            case FullStage.DepthPrepass: DrawDepthPrepass(region, live); break;
            case FullStage.Occlusion: DrawOcclusion(region); break;
            case FullStage.OcclusionBlurX: Filter("AmbientOcclusionBlur", Occlusion, OcclusionBetween, region, Vector2.UnitX); break;
            case FullStage.OcclusionBlurY: Filter("AmbientOcclusionBlur", OcclusionBetween, Occlusion, region, Vector2.UnitY); break;
            case FullStage.Lighting: DrawLighting(region, live); break;
            case FullStage.BloomX: Filter("Bloom", Lit, BloomBetween, region, Vector2.UnitX, BloomThreshold); break;
            case FullStage.BloomY: Filter("Bloom", BloomBetween, Bloom, region, Vector2.UnitY); break;
            case FullStage.ToneMap: ToneMap(region); break;
            default: DrawOutput(region, output); break;
        }
    }

    /// <summary>Binds a target and returns the region in its pixels.</summary>
    private PixelRect Bind(GpuTarget target, PixelRect region)
    {
        var scaled = region.Rescale(_frame.Size, target.Rect);
        target.Begin(scaled);
        return scaled;
    }

    private void DrawDepthPrepass(PixelRect region, CameraView? live)
    {
        var scaled = Bind(LinearDepth, region);
        Gl.Clear(default);
        DrawScene(ShaderPass.Distance, scaled, live, null);
    }

    private void DrawOcclusion(PixelRect region)
    {
        var depth = LinearDepth.Color;
        Bind(Occlusion, region);
        var program = FullscreenPass.Use("AmbientOcclusion", depth);
        program.SetTexture(Uniforms.LinearDepth, depth);
        program.Set(Uniforms.TargetSize, Size);
        program.Set(Uniforms.ViewScale, _frame.View.ViewScale);
        resources.Fullscreen.Draw();
    }

    private void DrawLighting(PixelRect region, CameraView? live)
    {
        uint? occlusion = HasPrepass ? Occlusion.Color : null;
        var scaled = Bind(Lit, region);
        // Where tone mapping follows it adds the background itself, which would otherwise lose its authored colour.
        var background = _quality.HasPostAntialiasing ? _frame.View.Background : Color.Clear;
        if (HasPrepass) Gl.ClearColor(background);
        else Gl.Clear(background);
        DrawScene(ShaderPass.Color, scaled, live, occlusion);
    }

    private void DrawScene(ShaderPass pass, PixelRect region, CameraView? live, uint? occlusion)
    {
        _scene.Begin(_frame, Supersampled, isLive: live is not null, occlusion);
        if (live is null) _scene.DrawStill(region, pass);
        else _scene.DrawAll(live, pass);
    }

    private void Filter(string shader, GpuTarget from, GpuTarget to, PixelRect region, Vector2 direction, float threshold = 0)
    {
        Bind(to, region);
        var program = FullscreenPass.Use(shader, from.Color);
        program.Set(Uniforms.BlurStep, direction / new Vector2(to.Width, to.Height));
        program.Set(Uniforms.Threshold, threshold);
        resources.Fullscreen.Draw();
    }

    private void ToneMap(PixelRect region)
    {
        var (lit, bloom) = (Lit.Color, HasBloom ? Bloom.Color : GpuResources.White);
        Bind(ToneMapped, region);
        var program = FullscreenPass.Use("ToneMap", lit);
        program.SetTexture(Uniforms.BloomMap, bloom);
        program.Set(Uniforms.Bloom, HasBloom ? _frame.Light.Bloom : 0);
        program.Set(Uniforms.Background, _frame.View.Background.ToVector());
        program.Set(Uniforms.TargetSize, Size);
        program.Set(Uniforms.Exposure, _frame.Light.Exposure);
        resources.Fullscreen.Draw();
    }

    private void DrawOutput(PixelRect region, GpuTarget? output)
    {
        var program = _quality.HasPostAntialiasing ? FullscreenPass.Use("EdgeSmoothing", Lit.Color) : FullscreenPass.Use("DepthOfField", ToneMapped.Color);
        program.SetTexture(Uniforms.LinearDepth, HasPrepass ? LinearDepth.Color : GpuResources.White);
        program.Set(Uniforms.Focus, Focus());
        program.Set(Uniforms.TargetSize, Size);
        program.Set(Uniforms.Vignette, _frame.Light.VignetteFor(_frame.View));
        resources.Begin(output, region);
        resources.Fullscreen.Draw();
    }

    /// <summary>The depth of field is sharp where the camera's axis meets the ground.</summary>
    private Vector4 Focus() => HasPrepass && _frame.View is { ClearMode: ClearMode.Sky, FocusDistance: { } distance }
        ? new Vector4(distance, distance * 0.11f, distance * 0.32f, 3.2f * Size.Y / 900 * _frame.Light.DistanceBlur)
        : Vector4.Zero;
}
