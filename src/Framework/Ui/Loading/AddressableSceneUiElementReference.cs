using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Stays in a scene and references the element that was extracted from it.</summary>
public sealed class AddressableSceneUiElementReference : Component
{
    [Authored]
    private UiElement? _uiElementReference;

    public UiElement? UiElementReference
    {
        get => _uiElementReference;
        set => _uiElementReference = value;
    }
}
