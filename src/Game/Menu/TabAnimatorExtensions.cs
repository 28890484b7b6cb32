using Korvex.Engine.Animation;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.MainSidePanel;

/// <summary>Sets the animator parameters that the pages of the main menu have in common.</summary>
internal static class TabAnimatorExtensions
{
    /// <summary>A switch without animation keeps the previous direction.</summary>
    public static void PrepareTabSwitch(this Animator animator, MainSubstateWillChangeNotification change)
    {
        animator.SetBool(AnimatorHashUtils.Out, false);
        if (change.ScrolledUp is not { } isUp) return;
        animator.SetBool(AnimatorHashUtils.Up, isUp);
        animator.SetBool(AnimatorHashUtils.Down, !isUp);
    }
}
