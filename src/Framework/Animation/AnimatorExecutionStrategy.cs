namespace Korvex.Quendel.Core.Animation;

/// <summary>Whether every adapter chooses its own animator or all are made to use one kind.</summary>
public enum AnimatorExecutionStrategy
{
    Individual = 0,
    EnforceDefault = 1,
    EnforceCustom = 2,
}
