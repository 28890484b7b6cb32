namespace Korvex.Engine.Animation;

/// <summary>How a condition reads its parameter.</summary>
public enum AnimatorTest
{
    /// <summary>A flag that is on, or a trigger that is set.</summary>
    Is,
    IsNot,
    Greater,
    Less,
    Equals,
    Differs,

    /// <summary>The state's clip has played to its end; no parameter.</summary>
    Done,
}

/// <summary>One thing that must hold before a transition starts.</summary>
public sealed record AnimatorCondition(string Parameter, AnimatorTest Test, float Value = 0)
{
    public int Hash { get; } = AnimatorNames.Hash(Parameter);
}
