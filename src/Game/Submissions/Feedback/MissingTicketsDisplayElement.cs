/*
 * Offers two ways out when the player holds fewer tickets than the entry fee: exchanging hard
 * currency for the shortfall, or leaving to vote. The feedback controller calls Initialize first
 * and later Populate, which stores the shortfall and its price in fields. The buy button works
 * from those stored numbers and hands the exchange to the base class, which tracks the running
 * purchase and calls OnPurchased on success. The vote button leaves through ScenarioExit and
 * stores a route back.
 */
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Shops.Data;
using Korvex.Vantor.Global.Shops.Services;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Core.Submissions.DisplayElements;

/// <summary>The popup for a player who cannot pay the entry fee: exchange gems for tickets, or earn them by voting.</summary>
public sealed class MissingTicketsDisplayElement : SubmissionFeedbackPopup
{
    private static readonly ILogger _logger = LoggerProvider.Get<MissingTicketsDisplayElement>();

    [Authored] private TextItemDisplay _missingTicketsAmountLabel = null!;
    [Authored] private TextItemDisplay _submissionBuyAmountLabel = null!;

    private readonly ResourceRef<ItemResource> _ticketsRef = BalancingConstants.TicketsBalancingRef;
    private IRoutingService _routingService = null!;
    private IShopService _shopService = null!;
    private ScenarioExit _exit = null!;
    private ChallengesDataReader _challengesDataReader = null!;
    private ShopDataReader _shopDataReader = null!;
    private ResourceRef<ItemResource> _diamondsRef;
    private int _ticketsMissing;
    private int _diamondCost;

    public void Initialize(
        SubmissionValidationFeedbackController feedbackController, IRoutingService routingService, IShopService shopService,
        IErrorsService errorsService, ScenarioExit exit)
    {
        InitializePopup(feedbackController, errorsService);
        _routingService = routingService;
        _shopService = shopService;
        _exit = exit;
        _challengesDataReader = DataReaders.Cache.Require<ChallengesDataReader>();
        _shopDataReader = DataReaders.Cache.Require<ShopDataReader>();
        _diamondsRef = Balancing.Singleton<CurrenciesSingleton>().HardCurrency;
    }

    public void Populate(ChallengeResource challenge)
    {
        // The controller opens this popup when EnoughTicketsForSubmission is false, so the
        // difference is above zero. With a fee of 5 and 2 tickets held, 3 are missing.
        _ticketsMissing = challenge.EntryCost.Quantity - Inventory.GetLocalItemCount(_ticketsRef);
        _diamondCost = _shopDataReader.GetCurrencyNeededForExchange(_ticketsMissing, _ticketsRef, _diamondsRef);
        _missingTicketsAmountLabel.SetValue(_ticketsMissing);
        _submissionBuyAmountLabel.SetValue(_diamondCost);
    }

    /// <summary>Called by the buy button.</summary>
    public void PurchaseTicketsButtonHandler()
    {
        if (IsPurchasing) return;

        // An exchange that lost its response has arrived since.
        if (FeedbackController.EnoughTicketsForSubmission)
        {
            // Closes as after a purchase, since another exchange would buy tickets that are no
            // longer needed.
            OnPurchased();
            return;
        }

        // Uses the price from the last Populate, so the check matches the number on the label. At
        // a price of 30 gems with 12 held, 18 are missing: the state for missing gems opens with
        // that number and no exchange starts.
        var missingDiamonds = _diamondCost - Inventory.GetLocalItemCount(_diamondsRef);
        if (missingDiamonds > 0)
        {
            TaskRunner.Start(UiDirector.AddState<NotEnoughHCAmountState>(new NotEnoughHCAmountStatePopulationParams(missingDiamonds)));
            return;
        }

        RunPurchase(
            _shopService.ExchangeAsync(_ticketsMissing, _ticketsRef, _diamondsRef),
            static () => _logger.Info("Tickets purchase successful"),
            static error => _logger.Info("Tickets purchase failed: {0}", error.ToShortText()));
    }

    /// <summary>Called by the vote button. The voting screen leads back to this challenge.</summary>
    public void VoteForTicketsButtonHandler() => _exit.SaveAndLeave(() =>
    {
        // The controller clears this return target when it initializes.
        _routingService.SetTicketsEarnedReturnToChallenge(_challengesDataReader.GetCurrentChallenge());
        _routingService.SetAutoNavigation<MainMenuState>(MainMenuState.Substates.Voting);
    });

    /// <summary>
    /// Tickets are the last requirement that the controller checks, so the popup closes instead of
    /// asking for the next one. Show(false) then reveals the hint to submit again if everything is
    /// met.
    /// </summary>
    protected override void OnPurchased() => HideFullPopup();
}
