using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Meta.MainSidePanel;
using Korvex.Vantor.Meta.Voting.Controllers;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The player's currencies at the top right of most screens. A click opens the shop or the voting tab.</summary>
public sealed class CurrenciesPanel : UiElement
{
    [Authored] private SceneObject _moreTickets = null!;
    [Authored] private List<SceneObject> _shopButtons = [];

    private MainSidePanelController? _mainSidePanelController;
    private IRoutingService? _routingService;
    private VotingSessionController? _votingSessionController;

    /// <summary>Set by the state that populated the currency panel last.</summary>
    public GameArea CurrentGameArea { get; private set; } = GameArea.Meta;

    private static IUiDirector UiDirector => QuendelContainer.Get<IUiDirector>();

    private static bool IsScenarioOnTop => UiDirector.TryGetCurrentActiveState(out var state) && state is ScenarioState;

    public void SetGameArea(GameArea gameArea)
    {
        CurrentGameArea = gameArea;

        // The button leads to voting, which only the main menu has.
        _moreTickets.SetActive(gameArea == GameArea.Meta);
    }

    public void MetaInitialization(MainSidePanelController sidePanel)
    {
        _mainSidePanelController = sidePanel;
        _routingService = sidePanel.RoutingService;
    }

    public void VotingSessionInitialization(VotingSessionController controller) => _votingSessionController = controller;

    /// <summary>The currency panel may be created after the area has initialized its scene objects.</summary>
    public override void PreShow()
    {
        // The UI test scene has no inventory.
        if (DataReaders.Cache.Find<IInventoryDataReader>() is null) return;
        foreach (var display in GetComponentsInChildren<CurrencyDisplay>(includeInactive: true)) display.Initialize();
    }

    /// <summary>Called by the counter. Tickets are earned by voting.</summary>
    public void TicketsClicked()
    {
        if (CurrentGameArea == GameArea.Meta) MetaSubstateToGo(MainMenuState.Substates.Voting);
    }

    /// <summary>Called by the counter.</summary>
    public void SoftCurrencyClicked() => OpenShop();

    /// <summary>Called by the counter.</summary>
    public void HardCurrencyClicked() => OpenShop();

    /// <summary>Opens the shop, or the tab with its currencies if it is open already.</summary>
    public void OpenCurrencyOffers()
    {
        if (UiDirector.TryGetCurrentActiveState(out var state) && state is ScenarioShopState) state.Repopulate();
        else OpenShop();
    }

    public void CoreStateToGo()
    {
        if (IsScenarioOnTop) TaskRunner.Start(UiDirector.AddState<ScenarioShopState>(new ScenarioShopStatePopulationParams()));
    }

    /// <summary>Leaves the current screen for a tab of the main menu.</summary>
    public void MetaSubstateToGo(int substateToGo)
    {
        if (_mainSidePanelController is not { } sidePanel || !UiDirector.TryGetCurrentActiveState(out var state)) return;
        switch (state)
        {
            case MainMenuState:
                sidePanel.ChangeUiState(substateToGo, animate: true);
                break;
            case ChallengeDetailsState or PlayerEditState or PlayerProfileState or NotEnoughHCAmountState:
                TaskRunner.Start(UiDirector.RemoveActiveState(), () =>
                {
                    // The console can open a profile over a screen that has replaced the menu.
                    if (UiDirector.TryGetState<MainMenuState>(out _)) sidePanel.ChangeUiState(substateToGo, animate: true);
                    else MetaSubstateToGo(substateToGo);
                });
                break;
            case PlayerProgressionState:
                _routingService?.SetAutoNavigation<MainMenuState>(substateToGo);
                TaskRunner.Start(UiDirector.SwitchAllStates<MainMenuState>(new MainMenuStatePopulationParams()));
                break;
            case VotingSessionState when _votingSessionController?.CanLeave() == true:
                _routingService?.SetAutoNavigation<MainMenuState>(substateToGo);
                _votingSessionController.BackToMainMenu();
                break;
        }
    }

    /// <summary>In a scenario the shop does not open over another state, so its buttons are hidden there.</summary>
    protected override void OnUpdate()
    {
        var canOpenShop = CurrentGameArea != GameArea.Core || IsScenarioOnTop;
        foreach (var button in _shopButtons) button.SetActive(canOpenShop);
    }

    private void OpenShop()
    {
        if (CurrentGameArea == GameArea.Core) CoreStateToGo();
        else if (CurrentGameArea == GameArea.Meta) MetaSubstateToGo(MainMenuState.Substates.Shop);
    }
}
