using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Quality.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>Leaves a scenario with an unfinished design for the main menu. Shared by every button that does so.</summary>
public sealed class ScenarioExit(ServiceLocator services)
{
    private readonly IStructureService _structureService = services.Require<IStructureService>();
    private readonly IChallengeSaveGameService _saveGameService = services.Require<IChallengeSaveGameService>();
    private readonly IErrorsService _errorsService = services.Require<IErrorsService>();
    private readonly ITutorialService _tutorialService = services.Require<ITutorialService>();
    private readonly IGameAreaService _gameAreaService = services.Require<IGameAreaService>();
    private readonly IQualitySettingsService _qualitySettingsService = services.Require<IQualitySettingsService>();
    private bool _isLeaving;

    /// <summary>Further calls are ignored while the main menu loads.</summary>
    public void SaveAndLeave()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        _structureService.ReturnPlacedBuildingsToInventory();
        _saveGameService.PersistBeforeLeaving(_errorsService);
        _tutorialService.FireTutorialEvent(TutorialEvent.ExitChallenge);
        TaskRunner.Start(_gameAreaService.LoadContext(GameArea.Meta, ""), onException: _ => _isLeaving = false);
        _qualitySettingsService.SetHighestQualityLevel();
    }
}
