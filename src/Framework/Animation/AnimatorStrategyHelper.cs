namespace Korvex.Quendel.Core.Animation;

/// <summary>The global animator strategy: every adapter uses its own mode. Not used by the game.</summary>
public static class AnimatorStrategyHelper
{
    public const string PREFERENCES_KEY = "animatorAdapterGlobalStrategy";

    public static AnimatorExecutionStrategy GetAnimatorAppliedStrategy() => AnimatorExecutionStrategy.Individual;

    /// <summary>Has no effect: the choice stays with each adapter.</summary>
    public static void SetAnimatorAppliedStrategy(AnimatorExecutionStrategy strategy)
    {
    }
}
