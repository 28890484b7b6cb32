using Korvex.Vantor.Meta.PlayerProfile;
using Korvex.Vantor.Meta.PlayerRewards;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Lists the levels and their rewards.</summary>
public sealed class PlayerProgression : ControllerElement<PlayerProgressionController>
{
    [Authored] private PlayerRewardsController _playerRewardsController = null!;

    public PlayerRewardsController PlayerRewardsController => _playerRewardsController;
}
