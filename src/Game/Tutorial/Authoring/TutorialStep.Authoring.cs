/*
 * Gives authoring tools their operations on a step: labels, a pick list, adding elements,
 * validation and a preview. A tool offers the entries of GetElementValueDropdownItems and passes
 * the chosen element to AddElement, which stores its name and id in the list for its type. The id
 * is the link to the catalogue, while the name is a copy that can go stale until ValidateAllLists
 * refreshes it. The simulate methods hand the step straight to the UI controllers, without
 * StepConditionSystem.
 */
using System.Text;
using Korvex.Vantor.Global.Tutorial.Authoring;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;
using Korvex.Vantor.Global.Tutorial.Ui;

namespace Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

// Operations for authoring tools.
public sealed partial class TutorialStep
{
    public string DashedName => $"- {Name} -";

    /// <summary>A label with the number of flag fields in use.</summary>
    public string ActiveFlags
    {
        get
        {
            TutorialBoolFlags[] fields =
                [_enableFlagsOnEntry, _disableFlagsOnEntry, _enableFlagsOnAbort, _disableFlagsOnAbort, _enableFlagsOnExit, _disableFlagsOnExit];
            // Counts fields, not single flags: two flags in _enableFlagsOnEntry and None in the
            // other five give "Flags (1)".
            return $"Flags ({fields.Count(static flags => flags != TutorialBoolFlags.None)})";
        }
    }

    public static IReadOnlyList<PickListItem<AllUiElementsConfig.UiElement>> GetElementValueDropdownItems() =>
        TutorialUiDataProvider.GetUiElementsDropdown();

    /// <summary>Makes the step show an element, with default settings.</summary>
    public void AddElement(AllUiElementsConfig.UiElement element)
    {
        // The element's type picks both the list and the settings class. A type without a case
        // adds nothing and raises no error, so a new type needs its own case here.
        switch (element.TutorialUiElementType)
        {
            case TutorialUiElementType.ScreenOverlay:
                _screenOverlays.Add(new ScreenOverlayConfigData(element.Name, element.UiId));
                break;
            case TutorialUiElementType.AreaHighlight:
                _areaHighlights.Add(new AreaHighlightConfigData(element.Name, element.UiId));
                break;
            case TutorialUiElementType.Brimsy:
                _brimsys.Add(new BrimsyConfigData(element.Name, element.UiId));
                break;
            case TutorialUiElementType.InfoPopup:
                _infoPopup.Add(new InfoPopupConfigData(element.Name, element.UiId));
                break;
            case TutorialUiElementType.InfoBox:
                _infoBox.Add(new InfoBoxConfigData(element.Name, element.UiId));
                break;
            case TutorialUiElementType.PracticeChallengeRewards:
                _practiceChallengeRewards.Add(new TutorialPracticeChallengeRewardsData(element.Name, element.UiId));
                break;
        }
    }

    /// <summary>Copies the catalogue's names into the step. The error has one line for each element that the catalogue lacks.</summary>
    public bool ValidateAllLists(AllUiElementsConfig catalogue, out string errorMessage)
    {
        var names = catalogue.ChildElementNames;
        var errors = new StringBuilder();
        foreach (var settings in GetAllRegisteredElements())
        {
            // Matched by id, so an element renamed in the catalogue is found and takes the new
            // name. Names that are found are updated even when another element is missing and the
            // result is false.
            if (names.TryGetValue(settings.ElementUiId, out var name)) settings.UpdateName(name);
            else errors.Append($"Element {settings} not found in AllUiElementsConfig!\n");
        }

        errorMessage = errors.ToString();
        return errorMessage == "";
    }

    /// <summary>Shows the step's elements without running the tutorial.</summary>
    public void SimulateOnEnter() => Simulate(TutorialStepTransition.Enter);

    public void SimulateOnExit() => Simulate(TutorialStepTransition.Exit);

    private void Simulate(TutorialStepTransition transition)
    {
        // Conditions and delays are not consulted, and without a controller nothing happens.
        foreach (var controller in Find.All<TutorialUiController>(includePersistent: true)) controller.ExecuteStep(this, transition);
    }
}
