/*
 * Works out how many tickets the player lacks for a challenge's entry fee and what they cost in
 * hard currency, then offers two ways out. Buying starts an exchange that ends in one of two
 * callbacks, which play the matching animation if the popup is still visible. Voting stores a
 * return route and leaves the scenario. Initialize has to run before Populate, which sets the
 * amounts that the purchase uses.
 */
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Library.Logging;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.Services;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Core.Submissions.DisplayElements;

/// <summary>The popup for a player who cannot pay the entry fee: exchange gems for tickets, or earn them by voting.</summary>
public sealed class MissingTicketsDisplayElement : Component
{
    private static readonly ILogger _logger = LoggerProvider.Get<MissingTicketsDisplayElement>();

    [Authored] private Animator _animator = null!;
    [Authored] private TextItemDisplay _missingTicketsAmountLabel = null!;
    [Authored] private TextItemDisplay _submissionBuyAmountLabel = null!;

    private readonly ResourceRef<ItemResource> _ticketsRef = BalancingConstants.TicketsBalancingRef;
    private SubmissionValidationFeedbackController _feedbackController = null!;
    private IRoutingService _routingService = null!;
    private IShopService _shopService = null!;
    private IErrorsService _errorsService = null!;
    private ScenarioExit _exit = null!;
    private IUiDirector _uiDirector = null!;
    private IInventoryDataReader _inventoryDataReader = null!;
    private ChallengesDataReader _challengesDataReader = null!;
    private ShopDataReader _shopDataReader = null!;
    private LocaDataReader _locaDataReader = null!;
    private ResourceRef<ItemResource> _diamondsRef;
    private int _ticketsMissing;
    private int _diamondCost;
    /// <summary>
    /// True from the start of an exchange until its success or failure callback, so that further
    /// clicks cannot start a second one.
    /// </summary>
    private bool _isPurchasing;

    public void Initialize(
        SubmissionValidationFeedbackController feedbackController, IRoutingService routingService, IShopService shopService,
        IErrorsService errorsService, ScenarioExit exit)
    {
        _feedbackController = feedbackController;
        _routingService = routingService;
        _shopService = shopService;
        _errorsService = errorsService;
        _exit = exit;
        _uiDirector = QuendelContainer.Get<IUiDirector>();
        _inventoryDataReader = DataReaders.Cache.Require<IInventoryDataReader>();
        _challengesDataReader = DataReaders.Cache.Require<ChallengesDataReader>();
        _shopDataReader = DataReaders.Cache.Require<ShopDataReader>();
        _locaDataReader = DataReaders.Cache.Require<LocaDataReader>();
        _diamondsRef = Balancing.Singleton<CurrenciesSingleton>().HardCurrency;
    }

    /// <summary>
    /// Switches this element alone; HideFullPopup goes through the feedback controller instead.
    /// </summary>
    public void Show(bool value) => Owner.SetActive(value);

    public void Populate(ChallengeResource challenge)
    {
        // A fee of 5 with 2 tickets held leaves 3 missing. The result is positive only while the
        // player holds fewer tickets than the fee, and it is not updated until the next call.
        _ticketsMissing = challenge.EntryCost.Quantity - _inventoryDataReader.GetLocalItemCount(_ticketsRef);
        // The price covers just the missing tickets, and the purchase later checks the player's
        // balance against this stored value.
        _diamondCost = _shopDataReader.GetCurrencyNeededForExchange(_ticketsMissing, _ticketsRef, _diamondsRef);
        _missingTicketsAmountLabel.SetValue(_ticketsMissing);
        _submissionBuyAmountLabel.SetValue(_diamondCost);
    }

    /// <summary>Called by the buy button.</summary>
    public void PurchaseTicketsButtonHandler()
    {
        if (_isPurchasing) return;
        // Checks the local balance before anything is sent. Returning here leaves the purchase
        // flag unset, so the button works again once the player has more currency.
        if (_inventoryDataReader.GetLocalItemCount(_diamondsRef) < _diamondCost)
        {
            TaskRunner.Start(_uiDirector.AddState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(_diamondCost)));
            return;
        }

        // Set before the exchange starts, so the flag is already up when a callback clears it.
        _isPurchasing = true;
        _animator.SetTrigger(AnimatorHashUtils.Purchase);
        TaskRunner.Start(_shopService.ExchangeAsync(_ticketsMissing, _ticketsRef, _diamondsRef), OnPurchased, OnFailed);
    }

    /// <summary>Called by the vote button. The voting screen leads back to this challenge.</summary>
    public void VoteForTicketsButtonHandler()
    {
        // The return challenge and the voting target are both stored before the exit begins,
        // because leaving ends this scenario.
        _routingService.SetTicketsEarnedReturnToChallenge(_challengesDataReader.GetCurrentChallenge());
        _routingService.SetAutoNavigation<MainMenuState>(MainMenuState.Substates.Voting);
        _exit.SaveAndLeave();
    }

    /// <summary>Called by the close button and the area around the card.</summary>
    public void HideFullPopup() => _feedbackController.Show(false);

    private void OnPurchased()
    {
        // Cleared before the visibility check; otherwise a popup hidden during the exchange would
        // refuse every later purchase.
        _isPurchasing = false;
        _logger.Info("Tickets purchase successful");
        // The exchange can finish after the popup was closed or destroyed, when there is no
        // animation left to play and nothing to hide.
        if (IsDestroyed || !Owner.IsActiveInHierarchy) return;
        _animator.SetTrigger(AnimatorHashUtils.PurchaseSuccessful);
        HideFullPopup();
    }

    private void OnFailed(Exception error)
    {
        _isPurchasing = false;
        _logger.Info("Tickets purchase failed: {0}", error.ToShortText());
        // Shown even if the popup is gone, since the player still needs to learn that the purchase
        // failed. Only the animation depends on the popup being visible.
        _errorsService.ShowToast(_locaDataReader.Tr("Submission_PurchaseFailed", "The purchase failed"));
        if (!IsDestroyed && Owner.IsActiveInHierarchy) _animator.SetTrigger(AnimatorHashUtils.PurchaseFailed);
    }
}
