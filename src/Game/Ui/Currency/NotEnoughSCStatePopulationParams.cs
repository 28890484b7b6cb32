using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;

/// <summary>The parameters of <see cref="UiStatesGenerated.NotEnoughSCState"/>.</summary>
public sealed class NotEnoughSCStatePopulationParams(int cashAmountToExchange, Action? purchaseCallback) : UiPopulationParams
{
    /// <summary>The soft currency that is missing.</summary>
    public int CashAmountToExchange { get; } = cashAmountToExchange;

    /// <summary>Runs after a successful exchange.</summary>
    public Action? PurchaseCallback { get; } = purchaseCallback;
}
