using Korvex.Engine;

namespace Korvex.Quendel.Gameplay.MotionSystem;

/// <summary>The progress arithmetic shared by positional motion and scaling.</summary>
internal static class MotionProgress
{
    public const float NoDuration = -1;

    /// <summary>Runs from 0 to 1, or from 1 to 0 in reverse. A run without length is always at 1.</summary>
    public static float Of(float current, float total, bool reverse) =>
        total <= 0 ? 1 : Floats.Clamp01(reverse ? 1 - (current / total) : current / total);

    public static void Advance(MotionController controller, float deltaTime) =>
        controller.CurrentDuration = Math.Clamp(controller.CurrentDuration + deltaTime, 0, Math.Max(0, controller.TotalDuration));

    /// <summary>Moves the controller's clock to a progress and returns whether that was a step back in the current run.</summary>
    public static bool Seek(MotionController controller, float progress, bool reverse)
    {
        var before = controller.CurrentDuration;
        controller.CurrentDuration = controller.TotalDuration * Floats.Clamp01(reverse ? 1 - progress : progress);
        return controller.CurrentDuration < before;
    }
}
