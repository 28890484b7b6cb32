using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.LoadingState"/>.</summary>
public sealed class LoadingStateElementReference : UiElementReference
{
    public LoadingScreen? LoadingScreen { get; set; }

    public GenericToast? GenericToast { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        LoadingScreen = elements[0] as LoadingScreen;
        GenericToast = elements[1] as GenericToast;
        CurrenciesPanel = elements[2] as CurrenciesPanel;
    }
}
