namespace Korvex.Engine.Ui;

/// <summary>
/// Scroll physics shared by all lists: inertia, wheel smoothing, and overscroll that follows at half speed and springs back.
/// </summary>
internal static class ScrollMotion
{
    private const float OverscrollFactor = 0.5f;
    private const float SpringSeconds = 0.2f;
    private const float VelocityDecayPerSecond = 0.1f;
    private const float MinVelocity = 5;
    private const float WheelSeconds = 0.1f;

    /// <summary>Canvas units scrolled per wheel notch. Horizontal lists hold tiles and cards, which are wider than a row is high.</summary>
    public static float WheelUnits(bool isHorizontal) => isHorizontal ? 200 : 120;

    /// <summary>The visible overscroll for a drag this far past the end.</summary>
    public static float Overscroll(float pulled) => pulled * OverscrollFactor;

    /// <summary>The fraction of the overscroll to remove in this frame; 1% remains after the full spring time.</summary>
    public static float SpringFraction(float seconds) => 1 - MathF.Pow(0.01f, seconds / SpringSeconds);

    public static float WheelFraction(float seconds) => 1 - MathF.Pow(0.01f, seconds / WheelSeconds);

    public static float Decelerate(float velocity, float seconds)
    {
        velocity *= MathF.Pow(VelocityDecayPerSecond, seconds);
        return MathF.Abs(velocity) < MinVelocity ? 0 : velocity;
    }

    /// <summary>Smooths the drag velocity over several frames, so that a single outlier does not decide a flick.</summary>
    public static float Track(float velocity, float moved, float seconds) =>
        seconds <= 0 ? velocity : Floats.Lerp(velocity, moved / seconds, seconds * 20);

    /// <summary>Shows the cover of a list's edge while items are hidden beyond it. It fades out over the last of them.</summary>
    public static void FadeCover(Graphic? cover, double hiddenLength, bool isHorizontal)
    {
        if (cover is null) return;
        var length = isHorizontal ? cover.Rectangle.Size.X : cover.Rectangle.Size.Y;
        cover.Color = cover.Color.WithAlpha((float)Math.Clamp(hiddenLength / length, 0, 1));
    }
}
