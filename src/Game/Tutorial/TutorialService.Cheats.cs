/*
 * Lets a developer inspect and force the tutorial's progress on the running service. Commands for
 * single steps go to the StepConditionSystem, and those that end modules go through FinishModule,
 * so aborts, backend calls and rewards follow the usual path; only the soft reset bypasses it. The
 * lists of steps and completed modules turn ids into names through the reader.
 */
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Global.Tutorial;

// Developer commands.
public sealed partial class TutorialService
{
    [CheatCommand("CompleteTutorial", "Sets the tutorial to completed", CheatCategories.TUTORIAL, GameArea.Global)]
    public void CompleteTutorial(bool softReset)
    {
        // The soft reset only tells the backend and then restarts, leaving the local state as it
        // is. The other branch finishes modules in place; FinishModule skips one that the flags of
        // an earlier module have already finished.
        if (softReset) TaskRunner.Start(MarkAllFinished(), System.Bootstraps.VantorBootstrapRunner.Restart);
        else _dataReader.GetActiveModules().ForEach(FinishModule);
    }

    [CheatCommand("ActivateScheduledStep", "Activates a scheduled Tutorial Step", CheatCategories.TUTORIAL, GameArea.Global)]
    public void ActivateScheduledStep(string tutorialStepId) => _stepConditionSystem.SetStepActive(tutorialStepId);

    [CheatCommand("EndActiveStep", "Ends a Tutorial Step", CheatCategories.TUTORIAL, GameArea.Global)]
    public void EndActiveStep(string tutorialStepId, bool gracefully)
    {
        if (gracefully) _stepConditionSystem.SetStepFinished(tutorialStepId, abort: false);
        else _stepConditionSystem.ForceRemoveStep(tutorialStepId);
    }

    [CheatCommand("EndAllActiveSteps", "Ends all Active Tutorial Steps", CheatCategories.TUTORIAL, GameArea.Global)]
    public void EndAllActiveSteps(bool gracefully)
    {
        // Copied first, because ending a step changes the collection being walked.
        foreach (var stepId in _stepConditionSystem.ActiveSteps.ToList()) EndActiveStep(stepId, gracefully);
    }

    /// <summary>
    /// An unknown id throws; a known module that is not active is left alone.
    /// </summary>
    [CheatCommand("EndModule", "Ends a Tutorial Module", CheatCategories.TUTORIAL, GameArea.Global)]
    public void EndModule(string tutorialModuleId) => FinishModule(_dataReader.GetModuleById(tutorialModuleId));

    [CheatCommand("GetScheduledSteps", "Get Scheduled Tutorial Steps", CheatCategories.TUTORIAL, GameArea.Global)]
    public string GetScheduledSteps() => ListSteps("Scheduled Steps", _stepConditionSystem.ScheduledSteps);

    [CheatCommand("GetActiveSteps", "Get Active Tutorial Steps", CheatCategories.TUTORIAL, GameArea.Global)]
    public string GetActiveSteps() => ListSteps("Active Steps", _stepConditionSystem.ActiveSteps);

    [CheatCommand(
        "GetSuccessfulSteps", "Get Tutorial Steps that were scheduled, set active, and completed", CheatCategories.TUTORIAL, GameArea.Global)]
    public string GetSuccessfulSteps() => ListSteps("Successful Steps", _stepConditionSystem.CompletedSteps);

    [CheatCommand("GetActiveModules", "Get Active Tutorial Modules", CheatCategories.TUTORIAL, GameArea.Global)]
    public string GetActiveModules() => List("Active Modules", _dataReader.GetActiveModules().Select(static module => module.ShortName));

    [CheatCommand("GetCompletedModules", "Get Completed Tutorial Modules", CheatCategories.TUTORIAL, GameArea.Global)]
    public string GetCompletedModules() =>
        List("Completed Modules", _stepConditionSystem.CompletedModules.Select(id => _dataReader.GetModuleById(id).ShortName));

    [CheatCommand("GetSetFlags", "Gets set tutorial flags", CheatCategories.TUTORIAL, GameArea.Global)]
    public string GetSetFlags() => Describe(_dataReader.GetCurrentFlags());

    /// <summary>
    /// Without names the result reads, for example, "Active Modules: Empty".
    /// </summary>
    private static string List(string title, IEnumerable<string> names) => $"{title}: {string.Join(", ", names.DefaultIfEmpty("Empty"))}";

    private string ListSteps(string title, IEnumerable<string> stepIds) => List(title, stepIds.Select(id => _dataReader.GetStepById(id).Name));

    private async Task MarkAllFinished()
    {
        // The requests run one after another, and a failing one ends the loop, so later modules
        // are not reported. Walking the reader's copy keeps the loop valid if a module finishes
        // during an await.
        foreach (var module in _dataReader.GetActiveModules()) await MarkFinished(module);
    }
}
