/*
 * Switches an element's object on or off with no transition, so showing and hiding differ from
 * their immediate counterparts only in returning a task.
 */
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Activates and deactivates the element's object.</summary>
public sealed class SceneObjectUiElementVisibilityHandler : UiElementVisibilityHandler<SceneObjectUiElementVisibilityConfig>
{
    /// <summary>
    /// The task is already complete, so the base class goes on to mark the element as visible
    /// within the same call.
    /// </summary>
    protected override Task Show(UiElement element, UiAnimation? animation, SceneObjectUiElementVisibilityConfig config)
    {
        element.Owner.SetActive(true);
        return Task.CompletedTask;
    }

    protected override Task Hide(UiElement element, UiAnimation? animation, SceneObjectUiElementVisibilityConfig config)
    {
        element.Owner.SetActive(false);
        return Task.CompletedTask;
    }

    protected override void SetVisible(UiElement element, SceneObjectUiElementVisibilityConfig config) => element.Owner.SetActive(true);

    protected override void SetHidden(UiElement element, SceneObjectUiElementVisibilityConfig config) => element.Owner.SetActive(false);
}
