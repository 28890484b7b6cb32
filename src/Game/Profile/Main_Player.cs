using Korvex.Engine.Animation;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Meta.PlayerProfile;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The profile tab of the main menu. The routing data remembers which of its pages was open.</summary>
public sealed class Main_Player : ControllerElement<PlayerProfileController>, IController
{
    [Authored] private Animator _playerViewAnimator = null!;
    [Authored] private List<State> _playerProfileStates = [];

    [Inject] private RoutingDataReader _routingDataReader = null!;
    [Inject] private IRoutingService _routingService = null!;

    public void Populate()
    {
        if (_routingDataReader.TryGetPlayerProfileTab(out var tab)) SetState(tab);
    }

    /// <summary>Called by the page toggles.</summary>
    public void SetTabState(string stateName)
    {
        _playerViewAnimator.SetTrigger(stateName);
        _routingService.SetPlayerProfileTab(stateName);
    }

    public void SetState(string stateName)
    {
        foreach (var state in _playerProfileStates) state.Toggle.IsOn = state.IdAndAnimationTrigger == stateName;
        if (_playerProfileStates.Exists(state => state.IdAndAnimationTrigger == stateName)) _playerViewAnimator.SetTrigger(stateName);
    }

    /// <summary>One page of the profile and the toggle that opens it.</summary>
    public sealed class State
    {
        public string IdAndAnimationTrigger { get; set; } = "";

        public AnimatedToggle Toggle { get; set; } = null!;
    }
}
