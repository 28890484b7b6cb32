namespace Korvex.Engine.Ui;

/// <summary>How scrolled content feels, the same in every list: past an end it follows at half speed and springs back.</summary>
internal static class ScrollMotion
{
    /// <summary>Units that one notch of the wheel moves.</summary>
    public const float WheelUnits = 120;

    private const float FollowPastEnd = 0.5f;
    private const float SpringSeconds = 0.2f;
    private const float VelocityLeftAfterASecond = 0.1f;
    private const float SlowestVelocity = 5;
    private const float WheelSeconds = 0.1f;

    /// <summary>Where content that was pulled this far past an end really stands.</summary>
    public static float PastEnd(float pulled) => pulled * FollowPastEnd;

    /// <summary>The part of the way back that this frame takes; the rest is under a hundredth after the whole time.</summary>
    public static float SpringShare(float seconds) => 1 - MathF.Pow(0.01f, seconds / SpringSeconds);

    public static float WheelShare(float seconds) => 1 - MathF.Pow(0.01f, seconds / WheelSeconds);

    public static float SlowDown(float velocity, float seconds)
    {
        velocity *= MathF.Pow(VelocityLeftAfterASecond, seconds);
        return MathF.Abs(velocity) < SlowestVelocity ? 0 : velocity;
    }

    /// <summary>The speed of a finger, smoothed over some frames, so that one odd frame does not decide a flick.</summary>
    public static float Track(float velocity, float moved, float seconds) =>
        seconds <= 0 ? velocity : Floats.Lerp(velocity, moved / seconds, seconds * 20);
}
