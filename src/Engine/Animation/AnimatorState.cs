namespace Korvex.Engine.Animation;

/// <summary>Code that runs when a state is entered or left.</summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator)
    {
    }

    public virtual void OnExit(Animator animator)
    {
    }
}

/// <summary>A named state that plays a clip, or samples it at a normalized time taken from a parameter.</summary>
public sealed record AnimatorState(string Name, AnimationClip? Clip = null, string Tag = "", string? TimeParameter = null)
{
    public IReadOnlyList<StateBehaviour> Behaviours { get; init; } = [];

    /// <summary>The parameter's value at the clip's end.</summary>
    public float TimeRange { get; init; } = 1;
}
