namespace Korvex.Engine.Animation;

/// <summary>The type of a parameter. A trigger is a flag that is reset by the transition it starts.</summary>
public enum AnimatorParameterKind
{
    Bool,
    Trigger,
    Int,
    Float,
}

/// <summary>A declared parameter with the value that it has when its object becomes active.</summary>
public sealed record AnimatorParameter(string Name, AnimatorParameterKind Kind, float Default = 0)
{
    public int Hash { get; } = AnimatorNames.Hash(Name);
}
