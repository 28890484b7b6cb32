namespace Korvex.Engine.Animation;

/// <summary>The current state of a layer. During a transition this is still the source state.</summary>
public readonly record struct AnimatorStateInfo(AnimatorState? State)
{
    public bool IsName(string name) => State?.Name == name;

    public bool IsTag(string tag) => State?.Tag == tag;
}
