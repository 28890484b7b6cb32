using Korvex.Vantor.Global.Tutorial.Authoring;

namespace Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

/// <summary>Finishes a module when its step makes a certain transition.</summary>
public sealed class TutorialStepActionsData
{
    private TutorialStepTransition _transitionType = TutorialStepTransition.Exit;
    private StepActionType _actionType = StepActionType.CompleteModule;
    private string _moduleId = "";

    /// <summary>Which module the action completes.</summary>
    public enum StepActionType
    {
        CompleteModule = 0,
        CompleteOtherModule = 1,
    }

    public TutorialStepTransition TransitionType => _transitionType;

    public StepActionType ActionType => _actionType;

    /// <summary>The module that <see cref="StepActionType.CompleteOtherModule"/> finishes.</summary>
    public string ModuleId => _moduleId;

    public static IReadOnlyList<PickListItem<string>> GetModuleIds() => TutorialUiDataProvider.GetModuleIds();
}
