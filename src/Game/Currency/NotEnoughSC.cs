using Korvex.Quendel.UI.TextTools;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Quendel.UI.Widgets.ValueDisplay;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.Services;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The popup that offers to exchange hard currency for the soft currency that a purchase lacks.</summary>
public sealed class NotEnoughSC : UiElement, IController
{
    [Authored] private ValueHandler _cashAmountLabel = null!;
    [Authored] private ValueHandler _diamondsAmountLabel = null!;
    [Authored] private Button _closingArea = null!;
    [Authored] private AnimatedButton _closeButton = null!;
    [Authored] private AnimatedButton _buyButton = null!;
    [Authored] private LocaHandler _message = null!;
    [Authored] private LocaHandler _buyButtonText = null!;

    [Inject] private IUiDirector _uiDirector = null!;
    [Inject] private IShopService _shopService = null!;
    [Inject] private IErrorsService _errorsService = null!;
    [Inject] private IInventoryDataReader _inventoryDataReader = null!;
    [Inject] private ShopDataReader _shopDataReader = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;

    private ResourceRef<ItemResource> _cashResourceRef;
    private ResourceRef<ItemResource> _diamondsResourceRef;
    private int _cashAmountToExchange;
    private int _cashNeeded;
    private int _diamondsNeededForExchange;
    private Action? _purchaseCallback;

    private int MissingDiamonds => _diamondsNeededForExchange - _inventoryDataReader.GetLocalItemCount(_diamondsResourceRef);

    public void InitializeController(ServiceLocator services)
    {
        var currencies = Balancing.Singleton<CurrenciesSingleton>();
        _cashResourceRef = currencies.SoftCurrency;
        _diamondsResourceRef = currencies.HardCurrency;
    }

    /// <param name="cashAmountToExchange">The soft currency that is missing.</param>
    /// <param name="purchaseCallback">Runs after a successful exchange.</param>
    public void Populate(int cashAmountToExchange, Action? purchaseCallback)
    {
        _cashAmountToExchange = cashAmountToExchange;
        _cashNeeded = _inventoryDataReader.GetLocalItemCount(_cashResourceRef) + cashAmountToExchange;
        _purchaseCallback = purchaseCallback;
        _diamondsNeededForExchange = _shopDataReader.GetCurrencyNeededForExchange(cashAmountToExchange, _cashResourceRef, _diamondsResourceRef);
        _cashAmountLabel.Value = cashAmountToExchange;
        _diamondsAmountLabel.Value = _diamondsNeededForExchange;
        var canExchange = MissingDiamonds <= 0;
        ShowText(_message, canExchange ? "NotEnoughSC_Text" : "NotEnoughSC_TooFewGems_Text");
        ShowText(_buyButtonText, canExchange ? "NotEnoughSC_Exchange" : "NotEnoughSC_GetGems");
        SetInteractable(true);
    }

    /// <summary>Called by the buy button.</summary>
    public void PurchaseHandler()
    {
        SetInteractable(false);

        // An exchange that lost its response has arrived since.
        if (_inventoryDataReader.GetLocalItemCount(_cashResourceRef) >= _cashNeeded)
        {
            OnExchanged();
            return;
        }

        if (MissingDiamonds is > 0 and var missing)
        {
            TaskRunner.Start(_uiDirector.SwitchActiveState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(missing)));
            return;
        }

        TaskRunner.Start(_shopService.ExchangeAsync(_cashAmountToExchange, _cashResourceRef, _diamondsResourceRef), OnExchanged, OnFailed);
    }

    /// <summary>Called by the close button and the area around the card. Closes this popup even when another has opened above it.</summary>
    public void Close() => TaskRunner.Start(_uiDirector.RemoveState<NotEnoughSCState>());

    /// <summary>The area is left: an exchange that is still running must not call back into it.</summary>
    public void Dispose() => _purchaseCallback = null;

    private static void ShowText(LocaHandler label, string id)
    {
        label.LocaIdent = id;
        label.ReloadLoca();
    }

    private void OnExchanged()
    {
        if (IsDestroyed) return;
        Close();
        _purchaseCallback?.Invoke();
    }

    private void OnFailed(Exception exception)
    {
        if (IsDestroyed) return;
        SetInteractable(true);
        _errorsService.ShowToast(_locaDataReader.Tr("NotEnoughSC_Failed", "The exchange failed"), FailureAdvice.For(exception, _locaDataReader));
    }

    /// <summary>Includes the buy button, or a second click during the request would exchange twice.</summary>
    private void SetInteractable(bool interactable)
    {
        _closingArea.Interactable = interactable;
        _closeButton.Interactable = interactable;
        _buyButton.Interactable = interactable;
    }
}
