using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Config.Interfaces;

/// <summary>One step of a module: when it starts and ends, which flags it switches and what it shows.</summary>
public interface ITutorialStep
{
    string Name { get; }

    string Id { get; }

    /// <summary>A disabled step is never scheduled.</summary>
    bool Enabled { get; }

    IReadOnlyList<TutorialStepConditionData> EnterConditions { get; }

    TutorialStepConditionType EnterFulfillment { get; }

    IReadOnlyList<TutorialStepConditionData> ExitConditions { get; }

    TutorialStepConditionType ExitFulfillment { get; }

    /// <summary>In seconds. The enter conditions are not checked again afterwards.</summary>
    float EntryDelay { get; }

    /// <summary>In seconds; also delays an abort.</summary>
    float ExitDelay { get; }

    TutorialBoolFlags EnableFlagsOnEntry { get; }

    TutorialBoolFlags DisableFlagsOnExit { get; }

    IReadOnlyList<ScreenOverlayConfigData> ScreenOverlays { get; }

    TutorialBoolFlags DisableFlagsOnEntry { get; }

    TutorialBoolFlags EnableFlagsOnExit { get; }

    /// <summary>An aborted step is queued again. A step without abort conditions never aborts by itself.</summary>
    IReadOnlyList<TutorialStepConditionData> AbortConditions { get; }

    TutorialStepConditionType AbortFulfillment { get; }

    TutorialBoolFlags DisableFlagsOnAbort { get; }

    TutorialBoolFlags EnableFlagsOnAbort { get; }

    IReadOnlyList<TutorialStepActionsData> TutorialStepActions { get; }

    /// <summary>The settings of all elements that the step shows, in the order in which they play.</summary>
    List<TutorialStepElementConfigData> GetAllRegisteredElements();

    IReadOnlyList<TutorialStepConditionData> GetConditions(TutorialStepTransition transition);
}
