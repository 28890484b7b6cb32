namespace Korvex.Engine.Animation;

/// <summary>The state in which a layer is. During a transition that is still the old one.</summary>
public readonly record struct AnimatorStateInfo(AnimatorState? State)
{
    public bool IsName(string name) => State?.Name == name;

    public bool IsTag(string tag) => State?.Tag == tag;

    public int NameHash => State?.NameHash ?? 0;

    public int TagHash => State?.TagHash ?? 0;
}
