namespace Korvex.Engine.Animation;

/// <summary>What a parameter holds. A trigger is a flag that the transition it starts uses up.</summary>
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
