namespace Korvex.Engine.Animation;

/// <summary>
/// Animates one number: a field or property of a component on the animator's object or a descendant. The target has the form
/// "Child/Grandchild/Component.field.member"; "Child/active" is the child's active flag.
/// </summary>
public sealed record ClipCurve(string Target, Curve Curve);

/// <summary>Calls a public method by name on the components of the animator's own object.</summary>
public sealed record ClipEvent(float Time, string Method, object? Argument = null);

/// <summary>A set of animation curves and timed events.</summary>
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

    /// <summary>Sorted by time.</summary>
    public IReadOnlyList<ClipEvent> Events { get; }
}
