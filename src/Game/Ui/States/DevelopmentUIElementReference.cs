using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.DevelopmentUI"/>.</summary>
public sealed class DevelopmentUIElementReference : UiElementReference
{
    public DevelopmentSceneUI? DevelopmentSceneUI { get; set; }

    public GenericToast? GenericToast { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        DevelopmentSceneUI = elements[0] as DevelopmentSceneUI;
        GenericToast = elements[1] as GenericToast;
    }
}
