/*
 * Lets an author create, delete, extend, preview, check and list tutorial steps from the console.
 * The commands that change content run inside Write, which hands them the asset writer or refuses
 * when there is none. They find their target by id, change the object in memory and then save it.
 * Every command returns a text, for a refusal as well as for a success, so the outcome must be
 * read from the answer.
 */
using Korvex.Engine.Assets;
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

    private static IReadOnlyList<TutorialModuleConfig> Modules => App.Assets.Catalogue<TutorialModuleConfig>();

    [CheatCommand("CreateTutorialStep", "Adds an empty step file to a module", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string CreateTutorialStep(string tutorialModuleId) => Write(writer =>
    {
        // An unknown module is refused before anything is created or saved.
        if (Modules.FirstOrDefault(module => module.Id == tutorialModuleId) is not { } module) return $"There is no module '{tutorialModuleId}'.";
        module.CreateStep();
        writer.Save(module);
        // This relies on CreateStep appending the new step at the end of the module's list.
        var step = (TutorialStep)module.Steps[^1];
        return $"Created step {step.Id} in {FileOf(writer, step)}";
    });

    [CheatCommand("DeleteTutorialStep", "Removes a step from its module and deletes its file", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string DeleteTutorialStep(string tutorialStepId) => Write(writer =>
    {
        if (FindStep(tutorialStepId) is not { } step) return NoStep(tutorialStepId);
        // The path is worked out before the deletion, because the answer names the file
        // afterwards.
        var file = FileOf(writer, step);

        // The module is saved first, so that a failure leaves no dangling reference.
        foreach (var module in Modules.Where(module => module.Steps.Contains(step)))
        {
            // The filter admits only modules that contain the step, so IndexOf cannot return -1.
            // Removing the step changes the module's own list, not the list of modules that is
            // being enumerated.
            module.RemoveStep(module.Steps.ToList().IndexOf(step));
            writer.Save(module);
        }

        TutorialModuleConfigEditorLogic.RemoveConfigAsset(step);
        return $"Deleted {file}";
    });

    [CheatCommand("AddTutorialElement", "Makes a step show an element, with default settings", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string AddTutorialElement(string tutorialStepId, string tutorialElementId) => Write(writer =>
    {
        if (FindStep(tutorialStepId) is not { } step) return NoStep(tutorialStepId);
        // For an unknown id FirstOrDefault gives null, which the null-conditional access passes on
        // to the pattern, so that case ends in the refusal too.
        if (TutorialUiDataProvider.GetUiElementsDropdown().FirstOrDefault(item => item.Value.UiId == tutorialElementId)?.Value is not { } element)
            return $"There is no element '{tutorialElementId}'.";
        step.AddElement(element);
        writer.Save(step);
        return $"Added {element} to {FileOf(writer, step)}";
    });

    [CheatCommand("PreviewTutorialStep", "Shows or hides the elements of a step", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string PreviewTutorialStep(string tutorialStepId, bool show)
    {
        if (FindStep(tutorialStepId) is not { } step) return NoStep(tutorialStepId);
        // The elements belong to the overlay, so it has to be there before the step is simulated.
        // It is loaded if no controller is found; otherwise a completed task takes the place of
        // the loading.
        var overlay = Find.First<TutorialUiController>() is null ? TutorialModuleConfig.LoadTutorialOverlay() : Task.CompletedTask;
        // The command does not wait for the task. While the overlay is still loading, the answer
        // shows the flags from before the simulation.
        TaskRunner.Start(overlay, show ? step.SimulateOnEnter : step.SimulateOnExit);
        return $"{step.DashedName} {step.ActiveFlags}";
    }

    [CheatCommand("ValidateTutorialSteps", "Checks that the elements of all steps exist", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string ValidateTutorialSteps()
    {
        if (TutorialUiDataProvider.GetAllElementsConfig() is not { } catalogue) return "There is no catalogue of elements.";
        // A valid step adds an empty string and an invalid one at least its name and a line break,
        // so an empty result means that all steps passed.
        var errors = string.Concat(Steps.Select(step => step.ValidateAllLists(catalogue, out var error) ? "" : $"{step.DashedName}\n{error}"));
        return errors == "" ? $"All {Steps.Count} steps are valid." : errors;
    }

    /// <summary>
    /// Elements are formatted apart from modules and steps, because their list items carry the
    /// whole element, from which the id must be picked, while the other items carry the id itself.
    /// </summary>
    [CheatCommand("ListTutorialIds", "Lists the ids of all modules, steps and elements", CheatCategories.TUTORIAL, GameArea.Global)]
    public static string ListTutorialIds() => string.Join(
        '\n',
        TutorialUiDataProvider.GetModuleIds().Concat(TutorialUiDataProvider.GetStepIds()).Select(static item => $"{item.Text}: {item.Value}")
            .Concat(TutorialUiDataProvider.GetUiElementsDropdown().Select(static item => $"{item.Text}: {item.Value.UiId}")));

    // Refusals are returned, because the console does not show the message of an exception.
    private static string Write(Func<AssetWriter, string> write) =>
        App.AssetWriter is { } writer ? write(writer) : "Only the maker program writes content.";

    private static string FileOf(AssetWriter writer, TutorialStep step) => $"content/{writer.Paths.Inside(writer.PathOf(step))}";

    /// <summary>
    /// The id must match exactly, including case. Callers turn a null into the NoStep answer.
    /// </summary>
    private static TutorialStep? FindStep(string id) => Steps.FirstOrDefault(step => step.Id == id);

    private static string NoStep(string id) => $"There is no step '{id}'. ListTutorialIds lists the ids.";
}
