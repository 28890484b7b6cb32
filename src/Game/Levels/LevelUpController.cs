using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.PlayerRewards;
using Korvex.Vantor.Meta.Voting.DisplayElements;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>The level-up screen: the new level and the level track. Closing it lets the result panel continue.</summary>
public sealed class LevelUpController : Component, IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<LevelUpController>();

    [Authored] private PlayerDisplay _playerDisplay = null!;
    [Authored] private PlayerRewardsController _playerRewardsController = null!;

    [Inject] private IUiDirector _uiDirector = null!;
    [Inject] private IRoutingService _routingService = null!;
    [Inject] private UserDataReader _users = null!;

    public void InitializeController(ServiceLocator services)
    {
        services.Initialize(_playerRewardsController);
        if (_users.GetCurrentUserMetaData() is not { } player)
        {
            _routingService.SetLevelUpFinishedState(true);
            _logger.Error("No user metadata found");
            return;
        }

        _playerRewardsController.UpdateLevelRewardList();
        _playerDisplay.InitializeFromUserMetaData(player);
    }

    /// <summary>Called by the button.</summary>
    public void FinishLevelUp()
    {
        _routingService.SetLevelUpFinishedState(true);
        TaskRunner.Start(_uiDirector.RemoveState<LevelUpState>());
    }
}
