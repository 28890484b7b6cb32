using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

namespace Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

/// <summary>Tells the player how much hard currency is needed.</summary>
public sealed class NotEnoughHCAmountState : UiState<NotEnoughHCAmountStateElementReference, NotEnoughHCAmountStatePopulationParams>
{
    public override int DefaultSubstate => Substates.Default;

    protected override void Populate()
    {
        if (Params is not null) Elements.NotEnoughHC_Amount?.Populate(Params.DiamondCost);
    }

    /// <summary>Indices of the substates.</summary>
    public static class Substates
    {
        public const int Default = 0;
    }
}
