using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Defines an element. States that share an element reference the same definition instance.</summary>
public sealed class UiElementDefinition
{
    public UiCacheStrategy CacheStrategy { get; set; }

    /// <summary>Its type selects the loader.</summary>
    public IUiElementSource? Source { get; set; }

    /// <summary>Its type selects how the element is shown and hidden.</summary>
    public IUiElementVisibilityConfig VisibilityConfig { get; set; } = new SceneObjectUiElementVisibilityConfig();
}
