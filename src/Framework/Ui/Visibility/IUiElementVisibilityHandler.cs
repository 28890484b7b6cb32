using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Shows and hides elements for one config type, animated or immediately.</summary>
public interface IUiElementVisibilityHandler
{
    Type ConfigType { get; }

    /// <param name="element">The element to show.</param>
    /// <param name="animation">Selects an animation variant; null for the default.</param>
    /// <param name="config">The config from the element's definition.</param>
    Task Show(UiElement element, UiAnimation? animation, IUiElementVisibilityConfig config);

    /// <inheritdoc cref="Show"/>
    Task Hide(UiElement element, UiAnimation? animation, IUiElementVisibilityConfig config);

    void SetVisible(UiElement element, IUiElementVisibilityConfig config);

    void SetHidden(UiElement element, IUiElementVisibilityConfig config);
}
