using Korvex.Engine.Content;

namespace Korvex.Engine.Animation;

/// <summary>
/// Checks that a clip's targets and event receivers exist wherever it can play. Otherwise a screen would freeze, or code waiting
/// for the event would hang.
/// </summary>
internal sealed class AnimatorRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, animator) in check.FindComponents<Animator>())
        {
            var owner = animator.Owner;
            var states = animator.Controller?.Layers.SelectMany(static l => l.States) ?? [];
            foreach (var clip in states.Select(static s => s.Clip).OfType<AnimationClip>())
            {
                foreach (var curve in clip.Curves)
                    if (AnimationTarget.Resolve(owner, curve.Target).Owner is null)
                        check.Report(entry, $"{owner.Path} plays {clip.Name}, whose target '{curve.Target}' does not exist");
                foreach (var call in clip.Events)
                    if (!owner.Components.Any(c => EventCall.Resolve(c.GetType(), call.Method, call.Argument?.GetType()) is not null))
                        check.Report(entry, $"{owner.Path} plays {clip.Name}, whose event '{call.Method}' has no receiver");
            }
        }
    }
}
