using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.NotEnoughHCState"/>.</summary>
public sealed class NotEnoughHCStateElementReference : UiElementReference
{
    public DarkeningOverlay? DarkeningOverlay { get; set; }

    public NotEnoughHC? NotEnoughHC { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        DarkeningOverlay = elements[0] as DarkeningOverlay;
        NotEnoughHC = elements[1] as NotEnoughHC;
        CurrenciesPanel = elements[2] as CurrenciesPanel;
    }
}
