using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.Tutorial.Config;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;
using Korvex.Vantor.Global.Tutorial.Ui;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Global.Tutorial.Authoring;

/// <summary>Console commands for writing tutorial steps. They work on the content, whether or not the tutorial is running.</summary>
public static class TutorialAuthoringCommands
{
    private static IReadOnlyList<TutorialStep> Steps => App.Assets.Catalogue<TutorialStep>();

    [CheatCommand("PreviewTutorialStep", "Shows or hides the elements of a step", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string PreviewTutorialStep(string tutorialStepId, bool show)
    {
        var step = Steps.FirstOrDefault(step => step.Id == tutorialStepId) ?? throw new ArgumentException($"There is no step '{tutorialStepId}'.");
        var overlay = Find.First<TutorialUiController>() is null ? TutorialModuleConfig.LoadTutorialOverlay() : Task.CompletedTask;
        TaskRunner.Start(overlay, show ? step.SimulateOnEnter : step.SimulateOnExit);
        return $"{step.DashedName} {step.ActiveFlags}";
    }

    [CheatCommand("ValidateTutorialSteps", "Checks that the elements of all steps exist", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string ValidateTutorialSteps()
    {
        if (TutorialUiDataProvider.GetAllElementsConfig() is not { } catalogue) return "There is no catalogue of elements.";
        var errors = string.Concat(Steps.Select(step => step.ValidateAllLists(catalogue, out var error) ? "" : $"{step.DashedName}\n{error}"));
        return errors == "" ? $"All {Steps.Count} steps are valid." : errors;
    }

    [CheatCommand("ListTutorialIds", "Lists the ids of all modules, steps and elements", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string ListTutorialIds() => string.Join(
        '\n',
        TutorialUiDataProvider.GetModuleIds().Concat(TutorialUiDataProvider.GetStepIds()).Select(static item => $"{item.Text}: {item.Value}")
            .Concat(TutorialUiDataProvider.GetUiElementsDropdown().Select(static item => $"{item.Text}: {item.Value.UiId}")));
}
