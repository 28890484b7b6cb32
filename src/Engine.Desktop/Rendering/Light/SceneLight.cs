using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>A snapshot of the sky and the post effects: everything besides camera and objects that the image depends on.</summary>
internal readonly record struct SceneLight(
    Vector3 ToSun, Vector3 Sun, Vector3 Sky, Vector3 Bounce, Vector3 BackdropTop, Vector3 BackdropBottom, float Exposure, float Windows,
    float FloorHeight, float Vignette, float Bloom, float DistanceBlur)
{
    public static SceneLight Current
    {
        get
        {
            var sky = SkyController.Current;
            var light = sky?.Light ?? SkyLight.Day;
            return new SceneLight(sky?.ToSun ?? SkyController.DefaultToSun, light.Sun, light.Sky, light.Bounce, light.BackdropTop,
                light.BackdropBottom, light.Exposure, light.Windows, sky?.FloorHeight ?? -11, 0.1f * PostVolume.StrengthOf("Vignette"),
                0.35f * PostVolume.StrengthOf("Bloom"), PostVolume.StrengthOf("DistanceBlur"));
        }
    }

    /// <summary>Roughly the ratio of shaded to sunlit level ground on the screen.</summary>
    public Vector3 ShadeTint => Vector3.SquareRoot(Sky / Vector3.Max(Sky + Sun * ToSun.Y * 0.72f, new Vector3(1e-3f)));

    /// <summary>Where the shadow of a point falls on level ground.</summary>
    public Vector3 ShadowOf(Vector3 point, float groundHeight) => point - ToSun * ((point.Y - groundHeight) / Math.Max(ToSun.Y, 0.1f));

    public float VignetteFor(in ViewState view) => view.ClearMode == ClearMode.Sky ? Vignette : 0;

    public void Apply(GpuProgram program)
    {
        program.Set(Uniforms.ToSun, ToSun);
        program.Set(Uniforms.SunLight, Sun);
        program.Set(Uniforms.SkyLight, Sky);
        program.Set(Uniforms.BounceLight, Bounce);
        program.Set(Uniforms.Windows, Windows);
        program.Set(Uniforms.Exposure, Exposure);
        program.Set(Uniforms.BackdropTop, BackdropTop);
        program.Set(Uniforms.BackdropBottom, BackdropBottom);
    }
}
