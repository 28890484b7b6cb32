/*
 * Works out what reaches a UI object from above by starting with its parent's value and applying
 * the object's own components. The result carries the version it was computed at, so a cached copy
 * is outdated once Invalidate has raised CurrentVersion.
 */
namespace Korvex.Engine.Ui;

/// <summary>The state that a UI object inherits from its ancestors.</summary>
internal readonly record struct InheritedUi(int Version, Canvas? Canvas, float Alpha, bool BlocksHits, RectMask? Mask, bool HasRaycaster,
    bool IsLocked)
{
    /// <summary>
    /// Incremented whenever any canvas, group or mask is added, removed, moved or changed; this invalidates all cached values.
    /// </summary>
    public static int CurrentVersion { get; private set; } = 1;

    public static void Invalidate() => CurrentVersion++;

    public static InheritedUi Of(SceneObject owner, RectTransform? parent)
    {
        var (canvas, alpha, blocks, mask, raycaster, locked) = (default(Canvas), 1f, true, default(RectMask), false, false);
        if (parent is not null) (_, canvas, alpha, blocks, mask, raycaster, locked) = parent.Inherited;
        var components = owner.Components;
        for (var i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case Canvas { IsPendingDestroy: false } own:
                    // Enabled is not checked, unlike for groups and masks: a disabled canvas still
                    // owns its subtree, and Canvas.IsShown hides it.
                    canvas = own;
                    break;
                case CanvasGroup { IsPendingDestroy: false, Enabled: true } group:
                    // Alpha 0.5 inside 0.5 gives 0.25, and blocking turned off above cannot be
                    // turned on again below.
                    alpha *= group.Alpha;
                    blocks &= group.BlocksHits;
                    break;
                case RectMask { IsPendingDestroy: false, Enabled: true } own:
                    mask = own;
                    break;
                case GraphicRaycaster { IsPendingDestroy: false } own:
                    raycaster = true;
                    // A disabled raycaster locks its whole subtree; an enabled one further down
                    // does not unlock it.
                    locked |= !own.Enabled;
                    break;
            }
        }

        return new InheritedUi(CurrentVersion, canvas, alpha, blocks, mask, raycaster, locked);
    }
}
