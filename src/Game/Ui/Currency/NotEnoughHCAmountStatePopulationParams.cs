using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>The parameters of <see cref="UiStatesGenerated.NotEnoughHCAmountState"/>.</summary>
public sealed class NotEnoughHCAmountStatePopulationParams(int diamondCost) : UiPopulationParams
{
    public int DiamondCost { get; } = diamondCost;
}
