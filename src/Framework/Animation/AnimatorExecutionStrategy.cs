namespace Korvex.Quendel.Core.Animation;

/// <summary>Whether every adapter chooses its own animator or one kind is forced for all. Not used by the game.</summary>
public enum AnimatorExecutionStrategy
{
    Individual = 0,
    EnforceDefault = 1,
    EnforceCustom = 2,
}
