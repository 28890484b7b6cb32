using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.ScenarioShopState"/>.</summary>
public sealed class ScenarioShopStateElementReference : UiElementReference
{
    public DarkeningOverlay? DarkeningOverlay { get; set; }

    public ScenarioShop? ScenarioShop { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    public CouncilChat? CouncilChat { get; set; }

    public Settings? Settings { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        DarkeningOverlay = elements[0] as DarkeningOverlay;
        ScenarioShop = elements[1] as ScenarioShop;
        CurrenciesPanel = elements[2] as CurrenciesPanel;
        CouncilChat = elements[3] as CouncilChat;
        Settings = elements[4] as Settings;
    }
}
