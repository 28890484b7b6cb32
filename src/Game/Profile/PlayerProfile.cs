using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Meta.PlayerProfile;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card of the profile popup. It always opens on its first tab.</summary>
public sealed class PlayerProfile : ControllerElement<PlayerProfileOverviewController>
{
    [Authored] private PlayerProfileStatsController _playerProfileStatsController = null!;
    [Authored] private SceneObject _tabTogglesContainer = null!;

    public PlayerProfileStatsController PlayerProfileStatsController => _playerProfileStatsController;

    protected override void OnEnabled() => _tabTogglesContainer.Children[0].GetComponent<AnimatedToggle>()?.IsOn = true;

    /// <summary>
    /// A statistics page that was never shown gets no destruction callback, and its subscription would keep the popup alive.
    /// </summary>
    protected override void OnDestroyed()
    {
        _playerProfileStatsController.Dispose();
        base.OnDestroyed();
    }
}
