using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets.ValueDisplay;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The popup that says how much hard currency the player lacks.</summary>
public sealed class NotEnoughHC_Amount : UiElement
{
    [Authored] private ValueHandler _diamondCostLabel = null!;

    public void Populate(int diamondCost) => _diamondCostLabel.Value = diamondCost;

    /// <summary>Called by the close button and the area around the card.</summary>
    public void Close() => TaskRunner.Start(QuendelContainer.Get<IUiDirector>().RemoveState<NotEnoughHCAmountState>());
}
