/*
 * Drives an element's animator through a bool for the direction and, where no animation should be
 * awaited, a trigger. Show and Hide set the parameters and then wait on the condition from
 * HasFinished, whereas SetVisible and SetHidden set them and return. The base class calls these
 * methods and handles the canvas, the lock and the hooks around them.
 */
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Shows and hides an element through its animator, and waits for the animator state tagged as the end.</summary>
public sealed class AnimatorUiElementVisibilityHandler : UiElementVisibilityHandler<AnimatorUiElementVisibilityConfig>
{
    private static readonly int _setVisible = AnimatorNames.Hash("SetVisible");
    private static readonly int _setHidden = AnimatorNames.Hash("SetHidden");

    protected override async Task Show(UiElement element, UiAnimation? animation, AnimatorUiElementVisibilityConfig config)
    {
        // Comes before the wait, because HasFinished counts an inactive element as finished and
        // Show would end at once.
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(true);
        Set(element, animation, config, isVisible: true);
        await HasFinished(element, config.StateLayer, config.VisibleStateTag);
    }

    protected override async Task Hide(UiElement element, UiAnimation? animation, AnimatorUiElementVisibilityConfig config)
    {
        Set(element, animation, config, isVisible: false);
        await HasFinished(element, config.StateLayer, config.HiddenStateTag);
        // Only after the wait: deactivating earlier would cut the animation off and make
        // HasFinished true.
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(false);
    }

    protected override void SetVisible(UiElement element, AnimatorUiElementVisibilityConfig config)
    {
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(true);
        element.Animator!.SetBool(config.Animation.AnimatorParameterHash, true);
        element.Animator.SetTrigger(_setVisible);
    }

    protected override void SetHidden(UiElement element, AnimatorUiElementVisibilityConfig config)
    {
        element.Animator!.SetBool(config.Animation.AnimatorParameterHash, false);
        element.Animator.SetTrigger(_setHidden);
        // Last, so that the animator receives its parameters while the object is still active.
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(false);
    }

    private static void Set(UiElement element, UiAnimation? animation, AnimatorUiElementVisibilityConfig config, bool isVisible)
    {
        // The config's bool carries the direction, true for showing and false for hiding. A
        // requested variant is only ever switched on here, in both directions.
        element.Animator!.SetBool(config.Animation.AnimatorParameterHash, isVisible);

        // A variant is requested for a whole screen, and most of its elements do not have it.
        if (animation is not null && element.Animator.HasParameter(animation.AnimatorParameterHash))
            element.Animator.SetBool(animation.AnimatorParameterHash, true);
        // Below an opaque cover the element gets the same trigger as in SetVisible or SetHidden,
        // in addition to its bool. The caller still waits for the tagged state.
        if (ScreenCover.Hides(element.Canvas!)) element.Animator.SetTrigger(isVisible ? _setVisible : _setHidden);
    }

    /// <summary>Also true when the element was deactivated or destroyed, because its animation would never finish.</summary>
    private static Func<bool> HasFinished(UiElement element, int layer, string tag) =>
        () => EngineObject.IsMissing(element) || !element.Owner.IsActiveInHierarchy || element.Animator!.GetCurrentState(layer).IsTag(tag);
}
