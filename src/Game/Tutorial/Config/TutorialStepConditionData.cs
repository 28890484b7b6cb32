using Korvex.Vantor.Global.Tutorial.Authoring;

namespace Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

/// <summary>How many conditions of a list have to be satisfied.</summary>
public enum TutorialStepConditionType
{
    All = 0,
    Any = 1,
}

/// <summary>An authored condition of a step. Its type decides which of the other fields is read.</summary>
public sealed class TutorialStepConditionData()
{
    private ConditionType _type = ConditionType.Event;
    private TutorialEvent _eventType = TutorialEvent.None;
    private string _stepIdCondition = "";
    private TutorialBoolFlags _flags = TutorialBoolFlags.None;
    private bool _flagIsSet = true;
    private string _moduleIdCondition = "";

    public TutorialStepConditionData(ConditionType type, TutorialEvent tutorialEvent, string stepId)
        : this()
    {
        _type = type;
        _eventType = tutorialEvent;
        _stepIdCondition = stepId;
    }

    /// <summary>The event, flags, step or module that has to change for the condition to hold.</summary>
    public enum ConditionType
    {
        /// <summary>Satisfied during the frame in which the event is fired.</summary>
        Event = 0,

        /// <summary>Satisfied once the step has exited normally.</summary>
        FinishedStep = 1,
        NotActiveStep = 2,

        /// <summary>Satisfied while "all of the flags are set" equals <see cref="FlagIsSet"/>.</summary>
        Flags = 3,
        FinishedModule = 4,
    }

    public ConditionType Type => _type;

    public TutorialEvent EventType => _eventType;

    public string StepIdCondition => _stepIdCondition;

    public TutorialBoolFlags Flags => _flags;

    public bool FlagIsSet => _flagIsSet;

    public string ModuleIdCondition => _moduleIdCondition;

    public static IReadOnlyList<PickListItem<string>> GetStepIds() => TutorialUiDataProvider.GetStepIds();

    public static IReadOnlyList<PickListItem<string>> GetModuleIds() => TutorialUiDataProvider.GetModuleIds();

    public static TutorialStepConditionData CreateEventCondition(TutorialEvent tutorialEvent) => new(ConditionType.Event, tutorialEvent, "");

    public static TutorialStepConditionData CreateStepCondition(string stepId) => new(ConditionType.FinishedStep, TutorialEvent.None, stepId);
}
