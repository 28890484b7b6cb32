namespace Korvex.Engine.Animation;

/// <summary>The comparison that a condition applies to its parameter.</summary>
public enum AnimatorTest
{
    /// <summary>The bool is true, or the trigger is set.</summary>
    Is,
    IsNot,
    Greater,
    Less,
    Equals,
    Differs,

    /// <summary>The state's clip has played to its end; no parameter.</summary>
    Done,
}

/// <summary>A condition that must hold for a transition to start.</summary>
public sealed record AnimatorCondition(string Parameter, AnimatorTest Test, float Value = 0)
{
}
