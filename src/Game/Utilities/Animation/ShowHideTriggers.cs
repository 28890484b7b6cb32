using Korvex.Engine.Animation;

namespace Korvex.Vantor.Utilities;

/// <summary>Drives animators that appear on the trigger "Show" and disappear on "Hide".</summary>
internal static class ShowHideTriggers
{
    /// <summary>Resets the opposite trigger, so that the last call of a frame wins.</summary>
    public static void TriggerShown(this Animator animator, bool isShown)
    {
        animator.ResetTrigger(isShown ? AnimatorHashUtils.Hide : AnimatorHashUtils.Show);
        animator.SetTrigger(isShown ? AnimatorHashUtils.Show : AnimatorHashUtils.Hide);
    }
}
