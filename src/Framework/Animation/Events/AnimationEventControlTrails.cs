/*
 * Sets the Enabled flag of authored trail renderers when a clip event calls a public method. A
 * single name or index is resolved by SelectOrWarn and the whole list by SelectAll; both hand the
 * trails they find to Enable.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Quendel.Gameplay.AnimationEventHandler;

/// <summary>Lets clip events switch trail renderers on and off.</summary>
[SingleOnObject]
public sealed class AnimationEventControlTrails : AnimationEventBase
{
    private const string Noun = "Trail";

    [Authored] private List<TrailRenderer?> _trails = [];

    public void StartTrail(string name) => EnableTrail(name, true);

    public void StopTrail(string name) => EnableTrail(name, false);

    public void StartTrailAll() => Enable(SelectAll(_trails, nameof(StartTrailAll), Noun), true);

    public void StopTrailAll() => Enable(SelectAll(_trails, nameof(StopTrailAll), Noun), false);

    private static void Enable(List<TrailRenderer> trails, bool enabled)
    {
        foreach (var trail in trails) trail.Enabled = enabled;
    }

    /// <summary>
    /// A name shared by several trails switches them all.
    /// </summary>
    private void EnableTrail(string name, bool enabled) =>
        Enable(SelectOrWarn(_trails, name, enabled ? nameof(StartTrail) : nameof(StopTrail), Noun), enabled);
}
