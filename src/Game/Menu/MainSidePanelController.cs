using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Tutorial;
using static Korvex.Quendel.UI.UiSystem.UiStatesGenerated.MainMenuState;

namespace Korvex.Vantor.Meta.MainSidePanel;

/// <summary>Switches between the tabs of the main menu. The toggles below it must be in the order of the substates.</summary>
public sealed class MainSidePanelController : Component, IController
{
    private AnimatedToggle[] _toggles = [];
    private Action<MainSubstateWillChangeNotification> _publishWillChange = null!;
    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private ITutorialDataReader _tutorialDataReader = null!;
    [Inject] private IUiDirector _director = null!;

    private int? _tabToRestore;

    [field: Inject] public IRoutingService RoutingService { get; private set; } = null!;

    public void InitializeController(ServiceLocator services)
    {
        _publishWillChange = NotificationBuses.Meta.GetPublishDataAction<MainSubstateWillChangeNotification>();
        _toggles = [.. GetComponentsInChildren<AnimatedToggle>(includeInactive: true)];
    }

    public void ChangeUiState(int substate, bool animate)
    {
        ChangeSubstate(substate, animate);
        ResetMenuToggles(substate);
    }

    /// <summary>Called by the toggles. While the tutorial leads the player to a tab, the others do nothing.</summary>
    public void ChangeSubstateButtonClicked(int substate)
    {
        var mustGoHome = _tutorialDataReader.IsFlagSet(TutorialBoolFlags.GotoHome);
        if (mustGoHome && substate == Substates.Home) ChangeSubstate(Substates.Home_Tutorial, animate: true);
        else if (!mustGoHome && !_tutorialDataReader.IsFlagSet(TutorialBoolFlags.GotoVoting)) ChangeSubstate(substate, animate: true);
        else if (_director.TryGetState<MainMenuState>(out var menu)) _tabToRestore = menu.CurrentSubstateIndex;
    }

    /// <summary>Selects the toggle of a substate without switching to it.</summary>
    public void ResetMenuToggles(int substate)
    {
        var lit = substate switch
        {
            Substates.Home_Tutorial => Substates.Home,
            Substates.Voting_Tutorial => Substates.Voting,
            _ => substate,
        };
        if (lit < 0 || lit >= _toggles.Length) return;

        // Switch the new toggle on first: the group does not allow all toggles to be off.
        _toggles[lit].SetIsOnWithoutNotify(true);
        for (var i = 0; i < _toggles.Length; i++)
        {
            if (i != lit) _toggles[i].SetIsOnWithoutNotify(false);
            _toggles[i].UpdateState();
        }
    }

    // A toggle flips after its click event, so an ignored click can only be undone later in the frame.
    protected override void OnUpdate()
    {
        if (_tabToRestore is not { } tab) return;
        _tabToRestore = null;
        ResetMenuToggles(tab);
    }

    private void ChangeSubstate(int substate, bool animate)
    {
        bool? scrolledUp = animate && _director.TryGetState<MainMenuState>(out var menu) ? substate < menu.CurrentSubstateIndex : null;
        _publishWillChange(new MainSubstateWillChangeNotification(substate, scrolledUp));
        _tutorialService.FireTutorialEvent(TutorialEvent.MetaWillSwitchToHomeScreen);
        TaskRunner.Start(_director.ChangeSubstate<MainMenuState>(substate), _ =>
        {
            if (substate == Substates.Home_Tutorial) _tutorialService.FireTutorialEvent(TutorialEvent.MetaSwitchedToHomeScreen);
        });
    }
}
