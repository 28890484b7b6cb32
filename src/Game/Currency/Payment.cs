using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Vantor.Global.Inventory.Services;

/// <summary>Answers a purchase that the player cannot pay for.</summary>
public static class Payment
{
    /// <summary>Returns true if the player has enough. Otherwise opens the popup that offers the missing coins or gems.</summary>
    /// <param name="inventory">What the player has.</param>
    /// <param name="currency">Coins or gems.</param>
    /// <param name="price">In that currency.</param>
    /// <param name="director">Opens the popup.</param>
    /// <param name="onExchanged">Runs after the player has exchanged gems for the missing coins.</param>
    public static bool CanPay(
        this IInventoryDataReader inventory, ResourceRef<ItemResource> currency, int price, IUiDirector director, Action onExchanged)
    {
        var missing = price - inventory.GetLocalItemCount(currency);
        if (missing <= 0) return true;

        TaskRunner.Start(currency == Balancing.Singleton<CurrenciesSingleton>().SoftCurrency
            ? director.AddState<NotEnoughSCState>(new NotEnoughSCStatePopulationParams(missing, onExchanged))
            : director.AddState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(missing)));
        return false;
    }
}
