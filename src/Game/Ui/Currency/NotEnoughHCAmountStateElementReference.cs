using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.NotEnoughHCAmountState"/>.</summary>
public sealed class NotEnoughHCAmountStateElementReference : UiElementReference
{
    public DarkeningOverlay? DarkeningOverlay { get; set; }

    public NotEnoughHC_Amount? NotEnoughHC_Amount { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        DarkeningOverlay = elements[0] as DarkeningOverlay;
        NotEnoughHC_Amount = elements[1] as NotEnoughHC_Amount;
        CurrenciesPanel = elements[2] as CurrenciesPanel;
    }
}
