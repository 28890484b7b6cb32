/*
 * Frames each element transition with the steps that are the same for all configs. The public
 * methods run the pre hook, switch the canvas, call the abstract overload with the config cast to
 * T, and finish in Shown or Hidden. Derived classes therefore supply only the visual change.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>
/// Base of the handlers: keeps the canvas, visibility, hidden-element lock and element hooks in sync with the transition.
/// </summary>
public abstract class UiElementVisibilityHandler<T> : IUiElementVisibilityHandler
    where T : class, IUiElementVisibilityConfig
{
    /// <summary>Keeps a hidden element locked after the global input lock is released.</summary>
    public const string VISIBILITY_LOCK = "HiddenElement";

    /// <summary>
    /// The public methods cast to this type, so a config of another class fails with an
    /// InvalidCastException.
    /// </summary>
    public Type ConfigType => typeof(T);

    public async Task Show(UiElement element, UiAnimation? animation, IUiElementVisibilityConfig config)
    {
        element.PreShow();
        // Enabled before the transition, which would otherwise run on a canvas that is not drawn.
        element.Canvas!.Enabled = true;
        await Show(element, animation, (T)config);
        // Skipped when the transition throws, so the element then keeps its old visibility and its
        // lock.
        if (!EngineObject.IsMissing(element)) Shown(element);
    }

    public async Task Hide(UiElement element, UiAnimation? animation, IUiElementVisibilityConfig config)
    {
        element.PreHide();
        await Hide(element, animation, (T)config);

        // A soft reset may have destroyed it during the transition.
        if (EngineObject.IsMissing(element)) return;
        // Waits for the transition, so that the element stays drawn while it animates; SetHidden
        // has nothing to wait for and disables the canvas first.
        element.Canvas!.Enabled = false;
        Hidden(element);
    }

    public void SetVisible(UiElement element, IUiElementVisibilityConfig config)
    {
        element.PreShow();
        element.Canvas!.Enabled = true;
        SetVisible(element, (T)config);
        Shown(element);
    }

    public void SetHidden(UiElement element, IUiElementVisibilityConfig config)
    {
        element.PreHide();
        element.Canvas!.Enabled = false;
        SetHidden(element, (T)config);
        Hidden(element);
    }

    protected abstract Task Show(UiElement element, UiAnimation? animation, T config);

    protected abstract Task Hide(UiElement element, UiAnimation? animation, T config);

    protected abstract void SetVisible(UiElement element, T config);

    protected abstract void SetHidden(UiElement element, T config);

    private static void Shown(UiElement element)
    {
        // Visibility and lock change before the hook, so PostShow already sees the element as
        // visible and without this lock. Hidden keeps the same order.
        element.Visibility = UiVisibility.Visible;
        element.InputLocks.Remove(VISIBILITY_LOCK);
        element.PostShow();
    }

    private static void Hidden(UiElement element)
    {
        element.Visibility = UiVisibility.Hidden;
        element.InputLocks.Add(VISIBILITY_LOCK);
        element.PostHide();
    }
}
