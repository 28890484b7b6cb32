using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Quality.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>Leaves a scenario with an unfinished design for the main menu. Shared by every button that does so.</summary>
public sealed class ScenarioExit(ServiceLocator services)
{
    private readonly IStructureService _structureService = services.Require<IStructureService>();
    private readonly DesignGuard _designGuard = services.Require<DesignGuard>();
    private readonly ITutorialService _tutorialService = services.Require<ITutorialService>();
    private readonly IGameAreaService _gameAreaService = services.Require<IGameAreaService>();
    private readonly IQualitySettingsService _qualitySettingsService = services.Require<IQualitySettingsService>();
    private bool _isLeaving;

    /// <summary>The player may stay if the design cannot be saved. Further calls are ignored while the main menu loads.</summary>
    /// <param name="onLeaving">Called once it is certain that the player leaves.</param>
    public void SaveAndLeave(Action? onLeaving = null)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        TaskRunner.Start(_designGuard.CanLeave(), canLeave =>
        {
            if (canLeave) Leave(onLeaving);
            else _isLeaving = false;
        }, _ => _isLeaving = false);
    }

    private void Leave(Action? onLeaving)
    {
        onLeaving?.Invoke();
        _structureService.ReturnPlacedBuildingsToInventory();
        _tutorialService.FireTutorialEvent(TutorialEvent.ExitChallenge);
        TaskRunner.Start(_gameAreaService.LoadContext(GameArea.Meta, ""), onException: _ => _isLeaving = false);
        _qualitySettingsService.SetHighestQualityLevel();
    }
}
