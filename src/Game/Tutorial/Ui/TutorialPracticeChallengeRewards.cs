using Korvex.Engine.Animation;
using Korvex.Quendel.Gameplay.AnimationTools;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;
using Korvex.Vantor.Global.UI;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Vantor.Global.Tutorial.Ui;

/// <summary>Counts up the player's money after the practice challenge. Its step has to end the mock inventory on entry.</summary>
public sealed class TutorialPracticeChallengeRewards : TutorialUiElement
{
    private static readonly ILogger _logger = LoggerProvider.Get<TutorialPracticeChallengeRewards>();

    [Authored] private Animator _animator = null!;
    [Authored] private CounterHandler _softCurrency = null!;
    [Authored] private CounterHandler _hardCurrency = null!;
    [Authored] private CounterHandler _ticketsCurrency = null!;
    [Authored] private ConfettiBurst _confetti = null!;

    public override TutorialUiElementType ElementType => TutorialUiElementType.PracticeChallengeRewards;

    /// <summary>Called by the panel's button.</summary>
    public void OnClose()
    {
        if (!IsStepActive) return;
        if (CurrentSettings is TutorialPracticeChallengeRewardsData rewards && Controller is { } controller)
        {
            controller.FireTutorialEvent(rewards.FireOnClose);
            return;
        }

        _logger.Error(
            "Could not fire tutorial reward on close event. One dependency was null.({0},{1}) ({2},{3})",
            "_tutorialPracticeChallengeRewardsData", CurrentSettings, "_tutorialUiController", Controller);
    }

    protected override void Execute(TutorialStepTransition transition, TutorialStepElementConfigData settings, TutorialUiController controller)
    {
        var isEntering = transition == TutorialStepTransition.Enter;
        Owner.SetActive(true);
        _animator.SetBool("Visible", isEntering);
        if (!isEntering) return;
        _confetti.Play();
        var currencies = Balancing.Singleton<CurrenciesSingleton>();
        CountUp(_ticketsCurrency, BalancingConstants.TicketsBalancingRef);
        CountUp(_hardCurrency, currencies.HardCurrency);
        CountUp(_softCurrency, currencies.SoftCurrency);
    }

    private static void CountUp(CounterHandler counter, ResourceRef<ItemResource> item)
    {
        counter.EndValue = DataReaders.Cache.Require<IInventoryDataReader>().GetLocalItemCount(item);
        counter.StartCounter();
    }
}
