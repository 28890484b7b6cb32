using Korvex.Engine.Content;

namespace Korvex.Engine.Animation;

/// <summary>
/// What a clip moves and calls has to be there wherever the clip can play: a screen would stand still, and what waits for
/// an event would wait for ever.
/// </summary>
internal sealed class AnimatorRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
            if (asset is SceneObject template) Check(check, entry, template);
        foreach (var (entry, scene) in check.Scenes)
            foreach (var root in scene.Roots)
                Check(check, entry, root);
    }

    private static void Check(ContentCheck check, AssetEntry entry, SceneObject root)
    {
        foreach (var animator in root.GetComponentsInChildren<Animator>(includeInactive: true))
        {
            var owner = animator.Owner;
            var states = animator.Controller?.Layers.SelectMany(static l => l.States) ?? [];
            foreach (var clip in states.Select(static s => s.Clip).OfType<AnimationClip>())
            {
                foreach (var curve in clip.Curves)
                    if (AnimationTarget.Resolve(owner, curve.Target).Owner is null)
                        check.Report(entry, $"{owner.Path} plays {clip.Name}, which moves '{curve.Target}', but that is not there");
                foreach (var call in clip.Events)
                    if (!owner.Components.Any(c => EventCall.Resolve(c.GetType(), call.Method, call.Argument?.GetType()) is not null))
                        check.Report(entry, $"{owner.Path} plays {clip.Name}, whose event '{call.Method}' no component there receives");
            }
        }
    }
}
