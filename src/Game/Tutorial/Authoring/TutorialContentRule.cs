/*
 * Looks for references in the tutorial content that lead nowhere, and reports each one at the
 * asset or record concerned. Check first gathers the modules, the steps and their ids, and
 * compares the element catalogue with the controllers in the scene templates. It then checks each
 * step against its module, the known ids and the catalogue, follows the highlight paths through
 * the templates, and finally compares module names with the balancing in both directions. The
 * helpers hold no state and work on what Check passes to them.
 */
using Korvex.Engine.Content;
using Korvex.Vantor.Global.Tutorial.Config;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;
using Korvex.Vantor.Global.Tutorial.Ui;
using static Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepConditionData;

namespace Korvex.Vantor.Global.Tutorial.Authoring;

/// <summary>
/// Checks that steps, modules, the overlay and the balancing fit together. A wrong id would not fail anywhere: the tutorial would
/// just wait forever.
/// </summary>
internal sealed class TutorialContentRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        var modules = AssetsOf<TutorialModuleConfig>(check);
        var steps = AssetsOf<TutorialStep>(check);
        // All ids are collected before any step is examined, because a condition may name a step
        // or module that comes later in the list.
        var moduleIds = CollectIds(check, modules);
        var stepIds = CollectIds(check, steps);
        var catalogues = AssetsOf<AllUiElementsConfig>(check);
        foreach (var (entry, catalogue) in catalogues) CheckCatalogue(check, entry, catalogue);

        foreach (var (entry, step) in steps)
        {
            // Counts modules, not list entries: a step that no module lists gives 0 and one shared
            // by two modules gives 2, and both are reported.
            var owners = modules.Count(module => module.Asset.Steps.Contains(step));
            if (owners != 1) check.Report(entry, $"the step is listed in {owners} modules instead of one");
            foreach (var problem in FindUnknownIds(step, stepIds, moduleIds)) check.Report(entry, problem);
            // The pattern matches only a list of exactly one catalogue. The kinds are compared
            // last, after ValidateAllLists has passed, because CheckElementKinds needs every
            // element id to be in the catalogue.
            if (catalogues is not [var (_, catalogue)]) check.Report(entry, "Zero or Multiple AllUiElementsConfig(s) found!");
            else if (!step.ValidateAllLists(catalogue, out var error)) check.Report(entry, error.TrimEnd());
            else CheckElementKinds(check, entry, step, catalogue);
        }

        CheckHighlights(check);

        var keys = ReadBalancingKeys(check.Catalogue);
        foreach (var (entry, module) in modules)
        {
            // The balancing refers to a module by its asset name, not by its id, so renaming the
            // asset breaks the link.
            var uses = keys.Count(key => key.Text == module.Name);
            if (uses != 1) check.Report(entry, $"the module is listed {uses} times in the balancing's TutorialResource records instead of once");
        }

        // The opposite direction: a key without a module. There is no asset to blame, so the
        // problem is reported at the key's place in the balancing file.
        foreach (var key in keys.Where(key => !modules.Exists(module => module.Asset.Name == key.Text)))
            check.Catalogue.Problems.Report(key.Place, $"there is no tutorial module '{key.Text}'");
    }

    private static List<(AssetEntry Entry, T Asset)> AssetsOf<T>(ContentCheck check)
        where T : EngineObject =>
        [.. check.Assets.Where(static asset => asset.Asset is T).Select(static asset => (asset.Entry, (T)asset.Asset))];

    private static HashSet<string> CollectIds<T>(ContentCheck check, List<(AssetEntry Entry, T Asset)> assets)
        where T : GuidConfigAsset
    {
        var ids = new HashSet<string>();
        foreach (var (entry, asset) in assets)
        {
            // An empty id fails the first test and never enters the set, so a condition that names
            // an empty id is reported as unknown later. When two assets share an id, the second
            // one in the list is reported and the id still counts as known.
            if (asset.Id == "" || !ids.Add(asset.Id)) check.Report(entry, $"the _id '{asset.Id}' is empty or used twice");
        }

        return ids;
    }

    private static IEnumerable<string> FindUnknownIds(TutorialStep step, HashSet<string> stepIds, HashSet<string> moduleIds)
    {
        foreach (var condition in step.EnterConditions.Concat(step.ExitConditions).Concat(step.AbortConditions))
        {
            // Only these two types are checked for a step id. With any other type the field is
            // ignored, whatever it holds.
            var namesStep = condition.Type is ConditionType.FinishedStep or ConditionType.NotActiveStep;
            if (namesStep && !stepIds.Contains(condition.StepIdCondition)) yield return $"there is no step '{condition.StepIdCondition}'";
            if (condition.Type == ConditionType.FinishedModule && !moduleIds.Contains(condition.ModuleIdCondition))
                yield return $"there is no module '{condition.ModuleIdCondition}'";
        }

        foreach (var action in step.TutorialStepActions)
        {
            if (action.ActionType == TutorialStepActionsData.StepActionType.CompleteOtherModule && !moduleIds.Contains(action.ModuleId))
                yield return $"there is no module '{action.ModuleId}'";
        }
    }

    private static void CheckCatalogue(ContentCheck check, AssetEntry entry, AllUiElementsConfig catalogue)
    {
        // The query is not stored as a list; it runs again for each parent below and stops at the
        // first controller with the parent's id.
        var controllers = AssetsOf<SceneObject>(check)
            .SelectMany(static template => template.Asset.GetComponentsInChildren<TutorialUiController>(true));
        foreach (var parent in catalogue.UIElementsDictionary.Values)
        {
            // A parent without a matching controller gets an empty list, so each of its listed
            // elements is reported rather than the parent itself.
            var elements = controllers.FirstOrDefault(controller => controller.UiElementId == parent.ParentId)?.RegisteredElements ?? [];
            foreach (var listed in parent.UiElements)
            {
                // Id and kind must both match. An element registered under the right id but with
                // another kind counts 0, and two identical registrations count 2; either is
                // reported.
                if (elements.Count(element => element.UiElementId == listed.UiId && element.ElementType == listed.TutorialUiElementType) != 1)
                    check.Report(entry, $"'{parent.ParentId}' does not register exactly one element {listed}");
            }
        }
    }

    /// <summary>An element casts its settings, so those of another kind would throw in the middle of the step.</summary>
    private static void CheckElementKinds(ContentCheck check, AssetEntry entry, TutorialStep step, AllUiElementsConfig catalogue)
    {
        // Joins the elements of all parents into one lookup, which requires ids to be unique
        // across parents and not just within one.
        var kinds = catalogue.UIElementsDictionary.Values.SelectMany(static parent => parent.UiElements)
            .ToDictionary(static element => element.UiId, static element => element.TutorialUiElementType);
        // Pairs each list of a step with the one kind it may hold. A list added to the step is
        // checked only if it gets a line here.
        CheckList(step.ScreenOverlays, TutorialUiElementType.ScreenOverlay);
        CheckList(step.AreaHighlights, TutorialUiElementType.AreaHighlight);
        CheckList(step.Brimsys, TutorialUiElementType.Brimsy);
        CheckList(step.InfoPopup, TutorialUiElementType.InfoPopup);
        CheckList(step.InfoBox, TutorialUiElementType.InfoBox);
        CheckList(step.PracticeChallengeRewards, TutorialUiElementType.PracticeChallengeRewards);

        void CheckList(IEnumerable<TutorialStepElementConfigData> list, TutorialUiElementType kind)
        {
            // The indexer throws for an id outside the catalogue, hence the need for the earlier
            // validation.
            foreach (var settings in list.Where(settings => kinds[settings.ElementUiId] != kind))
                check.Report(entry, $"'{settings.ElementUiId}' is listed as {kind}, but its kind is {kinds[settings.ElementUiId]}");
        }
    }

    /// <summary>A path is checked up to its first "*", because the children there are created at run time.</summary>
    private static void CheckHighlights(ContentCheck check)
    {
        var templates = AssetsOf<SceneObject>(check);
        foreach (var (entry, template) in templates)
        {
            foreach (var path in template.GetComponentsInChildren<TutorialAreaHighlight>(true).SelectMany(static h => h.TargetPaths))
            {
                var names = path.Split('/').TakeWhile(static name => name != "*").ToList();
                // The first name selects the template. Without a match Find returns a default
                // tuple whose Asset is null, and a path that begins with the star has no first
                // name and matches nothing either.
                var target = templates.Find(screen => screen.Asset.Name == names.FirstOrDefault()).Asset;
                // Goes down one level per name, looking at direct children only. Once a name is
                // missing the target stays null, which leads to the report below.
                foreach (var name in names.Skip(1)) target = target?.Children.FirstOrDefault(child => child.Name == name);
                if (target is null) check.Report(entry, $"the highlight target '{path}' does not exist");
            }
        }
    }

    /// <summary>The asset keys of the modules in the standard balancing.</summary>
    private static List<ContentNode> ReadBalancingKeys(ContentCatalogue catalogue)
    {
        var folder = Path.Combine(catalogue.Folder, "balancing", "standard", "TutorialResource");
        // A missing folder is not reported itself, but with no keys every module then counts 0
        // uses.
        if (!Directory.Exists(folder)) return [];
        // Only files directly in the folder are read. An entry may hold its key under ConfigId and
        // AssetId or be the key itself, and both forms are accepted. A record that yields null or
        // has no Modules adds nothing.
        return
        [
            .. Directory.EnumerateFiles(folder, "*.yaml")
                .Select(file => ContentParser.Parse(Path.GetRelativePath(catalogue.Folder, file), File.ReadAllText(file), catalogue.Problems))
                .SelectMany(static record => record?["Modules"]?.Items ?? [])
                .Select(static module => module["ConfigId"]?["AssetId"] ?? module),
        ];
    }
}
