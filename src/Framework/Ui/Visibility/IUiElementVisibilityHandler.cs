using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Shows and hides elements of one kind of configuration, with their motion or at once.</summary>
public interface IUiElementVisibilityHandler
{
    Type ConfigType { get; }

    /// <param name="element">What is to be shown.</param>
    /// <param name="animation">Chooses a variant of the motion; null for the ordinary one.</param>
    /// <param name="config">As the element's definition has it.</param>
    Task Show(UiElement element, UiAnimation? animation, IUiElementVisibilityConfig config);

    /// <inheritdoc cref="Show"/>
    Task Hide(UiElement element, UiAnimation? animation, IUiElementVisibilityConfig config);

    void SetVisible(UiElement element, IUiElementVisibilityConfig config);

    void SetHidden(UiElement element, IUiElementVisibilityConfig config);
}
