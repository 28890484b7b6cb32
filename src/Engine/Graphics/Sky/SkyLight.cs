using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>The lighting at one time of day. Colours are linear; the backdrop's are before tone mapping.</summary>
public sealed class SkyLight
{
    /// <summary>Late morning over a model town.</summary>
    public static readonly SkyLight Day = new();

    public Vector3 Sun = new(3.05f, 2.62f, 2.05f);
    public Vector3 Sky = new(0.80f, 0.95f, 1.16f);

    /// <summary>Indirect light reflected by the surroundings.</summary>
    public Vector3 Bounce = new(1.35f, 1.30f, 1.15f);

    public Vector3 BackdropTop = new(1.02f, 1.32f, 1.46f);
    public Vector3 BackdropBottom = new(1.95f, 1.72f, 1.42f);
    public float Exposure = 0.74f;

    /// <summary>0 leaves the windows dark, 1 lights them all.</summary>
    public float Windows;

    public static SkyLight Mix(SkyLight a, SkyLight b, float t) => new()
    {
        Sun = Vector3.Lerp(a.Sun, b.Sun, t),
        Sky = Vector3.Lerp(a.Sky, b.Sky, t),
        Bounce = Vector3.Lerp(a.Bounce, b.Bounce, t),
        BackdropTop = Vector3.Lerp(a.BackdropTop, b.BackdropTop, t),
        BackdropBottom = Vector3.Lerp(a.BackdropBottom, b.BackdropBottom, t),
        Exposure = float.Lerp(a.Exposure, b.Exposure, t),
        Windows = float.Lerp(a.Windows, b.Windows, t),
    };
}
