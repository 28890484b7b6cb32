using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets.ValueDisplay;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The popup that says how much hard currency the player lacks.</summary>
public sealed class NotEnoughHC_Amount : UiElement
{
    [Authored] private ValueHandler _diamondCostLabel = null!;

    /// <summary>The panel above the popup, which knows the way to the shop.</summary>
    public CurrenciesPanel? Purse { get; set; }

    public void Populate(int diamondCost) => _diamondCostLabel.Value = diamondCost;

    /// <summary>Called by the close button and the area around the card.</summary>
    public void Close() => TaskRunner.Start(Remove());

    /// <summary>Called by the buy button. The shop opens only over the screen below.</summary>
    public void GetGems() => TaskRunner.Start(Remove(), () => Purse?.OpenCurrencyOffers());

    private static Task Remove() => QuendelContainer.Get<IUiDirector>().RemoveState<NotEnoughHCAmountState>();
}
