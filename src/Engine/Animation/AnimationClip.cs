namespace Korvex.Engine.Animation;

/// <summary>
/// Moves one number: a field or property of a component on the animator's object or below it. The target reads
/// "Child/Grandchild/Component.field.part"; "Child/active" is the child's own active flag.
/// </summary>
public sealed record ClipCurve(string Target, Curve Curve);

/// <summary>Calls a public method by name on the components of the animator's own object.</summary>
public sealed record ClipEvent(float Time, string Method, object? Argument = null);

/// <summary>Numbers that change over time, and calls on the way.</summary>
public sealed class AnimationClip : EngineObject
{
    public AnimationClip(string name, float length, bool loops, IReadOnlyList<ClipCurve> curves, IReadOnlyList<ClipEvent> events)
    {
        Name = name;
        Length = length;
        Loops = loops;
        Curves = curves;
        Events = [.. events.OrderBy(e => e.Time)];
    }

    public float Length { get; }

    public bool Loops { get; }

    public IReadOnlyList<ClipCurve> Curves { get; }

    /// <summary>By time.</summary>
    public IReadOnlyList<ClipEvent> Events { get; }
}
