namespace Korvex.Engine.Animation;

/// <summary>The states and parameters of an animator, shared by all animators that use it.</summary>
public sealed class AnimatorController : EngineObject
{
    public AnimatorController(string name, IReadOnlyList<AnimatorParameter> parameters, IReadOnlyList<AnimatorLayer> layers)
    {
        Name = name;
        Parameters = parameters;
        Layers = layers;
        Plan = new AnimatorPlan(this);
    }

    public IReadOnlyList<AnimatorParameter> Parameters { get; }

    public IReadOnlyList<AnimatorLayer> Layers { get; }

    internal AnimatorPlan Plan { get; }
}
