using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

/// <inheritdoc cref="ITutorialStep"/>
public sealed partial class TutorialStep : GuidConfigAsset, ITutorialStep
{
    [Authored] private bool _enabled = true;
    [Authored] private List<TutorialStepConditionData> _enterConditions = [];
    [Authored] private TutorialStepConditionType _enterFulfillment = TutorialStepConditionType.All;
    [Authored] private List<TutorialStepConditionData> _abortConditions = [];
    [Authored] private TutorialStepConditionType _abortFulfillment = TutorialStepConditionType.All;
    [Authored] private List<TutorialStepConditionData> _exitConditions = [];
    [Authored] private TutorialStepConditionType _exitFulfillment = TutorialStepConditionType.All;
    [Authored] private float _entryDelay = 0;
    [Authored] private float _exitDelay = 0;
    [Authored] private TutorialBoolFlags _enableFlagsOnEntry = TutorialBoolFlags.None;
    [Authored] private TutorialBoolFlags _disableFlagsOnEntry = TutorialBoolFlags.None;
    [Authored] private TutorialBoolFlags _disableFlagsOnAbort = TutorialBoolFlags.None;
    [Authored] private TutorialBoolFlags _enableFlagsOnAbort = TutorialBoolFlags.None;
    [Authored] private TutorialBoolFlags _disableFlagsOnExit = TutorialBoolFlags.None;
    [Authored] private TutorialBoolFlags _enableFlagsOnExit = TutorialBoolFlags.None;
    [Authored] private List<TutorialStepActionsData> _stepActions = [];
    [Authored] private List<ScreenOverlayConfigData> _screenOverlays = [];
    [Authored] private List<AreaHighlightConfigData> _areaHighlights = [];
    [Authored] private List<BrimsyConfigData> _brimsys = [];
    [Authored] private List<InfoPopupConfigData> _infoPopup = [];
    [Authored] private List<InfoBoxConfigData> _infoBox = [];
    [Authored] private List<TutorialPracticeChallengeRewardsData> _practiceChallengeRewards = [];

    public bool Enabled => _enabled;

    public IReadOnlyList<TutorialStepConditionData> EnterConditions => _enterConditions;

    public TutorialStepConditionType EnterFulfillment => _enterFulfillment;

    public IReadOnlyList<TutorialStepConditionData> AbortConditions => _abortConditions;

    public TutorialStepConditionType AbortFulfillment => _abortFulfillment;

    public IReadOnlyList<TutorialStepConditionData> ExitConditions => _exitConditions;

    public TutorialStepConditionType ExitFulfillment => _exitFulfillment;

    public float EntryDelay => _entryDelay;

    public float ExitDelay => _exitDelay;

    public TutorialBoolFlags EnableFlagsOnEntry => _enableFlagsOnEntry;

    public TutorialBoolFlags DisableFlagsOnEntry => _disableFlagsOnEntry;

    public TutorialBoolFlags DisableFlagsOnAbort => _disableFlagsOnAbort;

    public TutorialBoolFlags EnableFlagsOnAbort => _enableFlagsOnAbort;

    public TutorialBoolFlags DisableFlagsOnExit => _disableFlagsOnExit;

    public TutorialBoolFlags EnableFlagsOnExit => _enableFlagsOnExit;

    public IReadOnlyList<TutorialStepActionsData> TutorialStepActions => _stepActions;

    public IReadOnlyList<ScreenOverlayConfigData> ScreenOverlays => _screenOverlays;

    public IReadOnlyList<AreaHighlightConfigData> AreaHighlights => _areaHighlights;

    public IReadOnlyList<BrimsyConfigData> Brimsys => _brimsys;

    public IReadOnlyList<InfoPopupConfigData> InfoPopup => _infoPopup;

    public IReadOnlyList<InfoBoxConfigData> InfoBox => _infoBox;

    public IReadOnlyList<TutorialPracticeChallengeRewardsData> PracticeChallengeRewards => _practiceChallengeRewards;

    public List<TutorialStepElementConfigData> GetAllRegisteredElements() =>
        [.. _screenOverlays, .. _areaHighlights, .. _brimsys, .. _infoPopup, .. _infoBox, .. _practiceChallengeRewards];

    public IReadOnlyList<TutorialStepConditionData> GetConditions(TutorialStepTransition transition) => transition switch
    {
        TutorialStepTransition.Enter => _enterConditions,
        TutorialStepTransition.Exit => _exitConditions,
        TutorialStepTransition.Abort => _abortConditions,
        _ => throw new NotSupportedException(transition.ToString()),
    };
}
