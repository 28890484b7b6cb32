using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>
/// One kind of element. There is a single definition object for each: states that are to share an element refer to the same
/// one.
/// </summary>
public sealed class UiElementDefinition
{
    public UiCacheStrategy CacheStrategy { get; set; }

    /// <summary>Its class chooses the loader.</summary>
    public IUiElementSource? Source { get; set; }

    /// <summary>Its class chooses how the element is shown and hidden.</summary>
    public IUiElementVisibilityConfig VisibilityConfig { get; set; } = new SceneObjectUiElementVisibilityConfig();
}
