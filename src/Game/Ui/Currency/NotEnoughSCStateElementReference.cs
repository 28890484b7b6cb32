using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.NotEnoughSCState"/>.</summary>
public sealed class NotEnoughSCStateElementReference : UiElementReference
{
    public DarkeningOverlay? DarkeningOverlay { get; set; }

    public NotEnoughSC? NotEnoughSC { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        DarkeningOverlay = elements[0] as DarkeningOverlay;
        NotEnoughSC = elements[1] as NotEnoughSC;
        CurrenciesPanel = elements[2] as CurrenciesPanel;
    }
}
