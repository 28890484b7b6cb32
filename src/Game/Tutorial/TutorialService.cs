/*
 * Connects the StepConditionSystem, which decides when steps start and end, with the tutorial's
 * stored state, its listeners and the backend. A step's transition arrives as an event, changes
 * flags, updates the state, is published and may finish a module. Flag changes are reported back
 * to the condition system, which can start or end further steps before the call returns, so
 * handlers here can be re-entered. That is why the order of writes and the checks for active steps
 * and modules matter.
 */
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Global.Tutorial.Conditions;
using Korvex.Vantor.Global.Tutorial.Config;
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;
using Korvex.Vantor.Global.Tutorial.Data;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.ClientAPI.Tutorial;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Inventory.DTO;

namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Runs the tutorial: applies the flags and actions of its steps, and records finished modules on the backend.</summary>
public sealed partial class TutorialService : ITutorialService
{
    private static readonly ILogger _logger = LoggerProvider.Get<TutorialService>();

    private readonly ITutorialDataReaderInternal _dataReader;
    private readonly TutorialDataWriter _dataWriter;
    private readonly ITutorialApiAsync _tutorialApiAsync;
    private readonly StepConditionSystem _stepConditionSystem;
    private readonly Action<TutorialStepUpdateNotification> _publishStep =
        NotificationBuses.Application.GetPublishDataAction<TutorialStepUpdateNotification>();

    private readonly Action<TutorialFlagsUpdateNotification> _publishFlags =
        NotificationBuses.Application.GetPublishDataAction<TutorialFlagsUpdateNotification>();

    private PlayerObserver? _observer;
    /// <summary>
    /// Also marks the lifetime: set by the constructor's subscriptions and null again after
    /// Dispose.
    /// </summary>
    private Action? _unsubscribe;

    /// <summary>
    /// The reader and the writer must work on the same TutorialTransientData, because the methods
    /// here write through one and check the result through the other.
    /// </summary>
    public TutorialService(ITutorialDataReaderInternal dataReader, TutorialDataWriter dataWriter, ITutorialApiAsync tutorialApiAsync)
    {
        _dataReader = dataReader;
        _dataWriter = dataWriter;
        _tutorialApiAsync = tutorialApiAsync;
        _stepConditionSystem = new StepConditionSystem(QuendelContainer.Get<IRoutineRunner>(), dataReader);
        _stepConditionSystem.OnStepEnter += OnStepEnter;
        _stepConditionSystem.OnStepAbort += OnStepAbort;
        _stepConditionSystem.OnStepExit += OnStepExit;
        NotificationBuses.Core.Subscribe<ChallengeRequirementsUpdatedNotification>(UpdateRequirements, ref _unsubscribe);
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(OnViewModeChanged, ref _unsubscribe);
    }

    /// <summary>Raised with the inventory change that the backend granted for a finished module.</summary>
    public event Action<InventoryUpdateDTO>? RewardsGranted;

    [CheatCommand("FireTutorialEvent", "Fires a tutorial Event", CheatCategories.TUTORIAL, GameArea.Global)]
    public void FireTutorialEvent(TutorialEvent tutorialEvent) => _stepConditionSystem.FireTutorialEvent(tutorialEvent);

    public async Task EnsureTutorialOverlayAsync()
    {
        // With no active module this returns before the overlay is marked as added, so a call
        // after modules are activated still loads it.
        if (_dataReader.IsOverlayAdded() || _dataReader.AllStepsComplete()) return;
        // Marked before the await, so a second call during loading returns at once instead of
        // loading the overlay twice. That caller does not wait for the load.
        _dataWriter.SetOverlayAdded();
        await TutorialModuleConfig.LoadTutorialOverlay();

        // Hints wait for the observer's flags, so none is entered before the overlay can show it.
        var isDisposed = _unsubscribe is null;
        // Dispose may have run during the await. An observer created after it would not be
        // disposed by this service.
        if (!isDisposed) _observer = new PlayerObserver(this, _dataReader);
    }

    public void AddFlag(TutorialBoolFlags toAdd) => UpdateFlags(toAdd, TutorialBoolFlags.None);

    public void RemoveFlag(TutorialBoolFlags toRemove) => UpdateFlags(TutorialBoolFlags.None, toRemove);

    public void Dispose()
    {
        _observer?.Dispose();
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        RewardsGranted = null;
    }

    /// <summary>
    /// Each name is followed by a space: 4 | 8 gives "BuildView RequirementsMet ", and None gives
    /// an empty text.
    /// </summary>
    private static string Describe(TutorialBoolFlags flags) => string.Concat(flags.Split().Select(static flag => $"{flag} "));

    private void OnStepEnter(ITutorialStep step)
    {
        _logger.Info("Started Tutorial Step {0}", step.Name);
        UpdateFlags(step.EnableFlagsOnEntry, step.DisableFlagsOnEntry);

        // The flags may have finished the module, which has then already reported the step as aborted.
        if (!_stepConditionSystem.ActiveSteps.Contains(step.Id)) return;
        // A nested abort has already removed the id from the stored active steps. Adding it after
        // that would leave an ended step listed as active, hence the check above.
        _dataWriter.SetStepActive(step);
        PublishTransition(step, TutorialStepTransition.Enter);
    }

    /// <summary>
    /// Unlike an exit, an abort leaves the step in its module's set of open steps, so it does not
    /// count towards completing the module.
    /// </summary>
    private void OnStepAbort(ITutorialStep step)
    {
        _logger.Info("Abort Tutorial Step {0}", step.Name);
        UpdateFlags(step.EnableFlagsOnAbort, step.DisableFlagsOnAbort);
        _dataWriter.AbortStep(step);
        PublishTransition(step, TutorialStepTransition.Abort);
    }

    private void OnStepExit(ITutorialStep step)
    {
        _logger.Info("Exit Tutorial Step {0}", step.Name);
        UpdateFlags(step.EnableFlagsOnExit, step.DisableFlagsOnExit);
        // Must precede the completion check below. In a module with steps A and B, the exit of A
        // leaves B in the set; the exit of B empties it and finishes the module.
        _dataWriter.ExitStep(step);
        PublishTransition(step, TutorialStepTransition.Exit);
        var module = _dataReader.GetModuleByStep(step);
        // Also true when the flags or actions above have already finished the module;
        // FinishModuleFor then returns without doing anything.
        if (_dataReader.AllStepsComplete(module)) FinishModuleFor(step, module);
    }

    /// <summary>Publishes the transition, then runs the step's actions for it.</summary>
    private void PublishTransition(ITutorialStep step, TutorialStepTransition transition)
    {
        _publishStep(new TutorialStepUpdateNotification(step, transition));
        foreach (var action in step.TutorialStepActions)
        {
            if (action.TransitionType != transition) continue;
            // CompleteModule means the step's own module. Other action types name theirs by
            // ModuleId, and an unknown id throws.
            var isOwn = action.ActionType == TutorialStepActionsData.StepActionType.CompleteModule;
            FinishModuleFor(step, isOwn ? _dataReader.GetModuleByStep(step) : _dataReader.GetModuleById(action.ModuleId));
        }
    }

    /// <summary>
    /// Finishes a module on behalf of a step, whichever transition led to it. If the step's exit
    /// sets BuildView and a sibling's abort clears it, the second UpdateFlags sets it again. For a
    /// module that is no longer active, the flags are not applied again.
    /// </summary>
    private void FinishModuleFor(ITutorialStep step, ITutorialModuleConfig module)
    {
        if (!_dataReader.IsModuleActive(module)) return;
        FinishModule(module);

        // Applied again, so that they win over the abort flags of the module's other steps.
        UpdateFlags(step.EnableFlagsOnExit, step.DisableFlagsOnExit);
    }

    private void FinishModule(ITutorialModuleConfig module)
    {
        if (!_dataReader.IsModuleActive(module)) return;
        // Removed before the steps are aborted, because their abort flags and actions can lead
        // back here. The check above then stops the nested call, and the backend is told only
        // once.
        _dataWriter.ExitModule(module);
        _logger.Info("Exiting Tutorial Module {0}. Aborting remaining steps...", module.ShortName);
        foreach (var step in module.Steps) _stepConditionSystem.ForceRemoveStep(step.Id);
        _stepConditionSystem.ModuleFinished(module.Id);
        // Not awaited: the module is finished locally at once, and its rewards follow when the
        // backend answers.
        TaskRunner.Start(MarkFinished(module));
    }

    private async Task MarkFinished(ITutorialModuleConfig module)
    {
        var (resource, balancing) = _dataReader.GetModuleBalancing(module);
        // Sends the name that start-up later looks for in CompletedModules.
        var response = await _tutorialApiAsync.MarkTutorialProgression(ResourceRef<TutorialResource>.Of(resource), balancing.Name!);
        _logger.Info("Exited Tutorial Module {0}", module.ShortName);
        // The pattern fails for a missing update and for an empty one, so subscribers get only
        // real changes. After Dispose there are no subscribers left, and a late answer raises
        // nothing.
        if (response.InventoryUpdateDTO is { Updated.Count: > 0 } update) RewardsGranted?.Invoke(update);
    }

    /// <summary>
    /// Adds before it removes, so a flag in both sets ends up cleared: from 0, adding 4 | 8 and
    /// removing 8 leaves 4. Each write comes before its event, so that conditions checked during
    /// the event read the new state.
    /// </summary>
    private void UpdateFlags(TutorialBoolFlags toAdd, TutorialBoolFlags toRemove)
    {
        var before = _dataReader.GetCurrentFlags();
        if (toAdd != TutorialBoolFlags.None)
        {
            _dataWriter.AddTutorialFlags(toAdd);
            _stepConditionSystem.FlagsAddedEvent(toAdd);
        }

        if (toRemove != TutorialBoolFlags.None)
        {
            _dataWriter.RemoveTutorialFlags(toRemove);
            _stepConditionSystem.FlagsRemovedEvent(toRemove);
        }

        var after = _dataReader.GetCurrentFlags();
        // Compares the net result, including changes made by nested calls. While the system is
        // inactive both values read as None, so nothing is published although the bits are stored.
        if (after == before) return;
        _logger.Info("Changed Tutorial Flags From [{0}] To [{1}]", Describe(before), Describe(after));
        // Carries no flags; listeners read the current ones themselves.
        _publishFlags(default);
    }

    private void SetFlag(TutorialBoolFlags flag, bool isSet)
    {
        if (isSet) AddFlag(flag);
        else RemoveFlag(flag);
    }

    /// <summary>
    /// Without a challenge progress reader, both flags are cleared and RequirementsUnmet is fired.
    /// RequirementsWillBeMet comes before the flag changes and RequirementsMet after it, so a step
    /// can react on either side of the change.
    /// </summary>
    private void UpdateRequirements()
    {
        var progress = DataReaders.Cache.Find<ChallengeProgressDataReader>();
        var areMet = progress?.AllRequirementsMet() ?? false;
        if (areMet) FireTutorialEvent(TutorialEvent.RequirementsWillBeMet);
        SetFlag(TutorialBoolFlags.RequirementsMet, areMet);
        SetFlag(TutorialBoolFlags.HasStructureOrTagRequirements, progress?.HasStructureOrTagRequirements() ?? false);
        FireTutorialEvent(areMet ? TutorialEvent.RequirementsMet : TutorialEvent.RequirementsUnmet);
    }

    private void OnViewModeChanged(CameraViewModeChangedNotification change)
    {
        // The camera service publishes its first view before its reader is registered.
        var isBuilding = DataReaders.Cache.Find<CameraDataReader>()?.GetCameraViewMode() == CameraViewMode.Build;
        // Refreshed before BuildView is set, so steps that start on that flag find current
        // requirement flags.
        if (isBuilding) UpdateRequirements();
        // Fired while BuildView still has its old value; the matching Changed event follows once
        // the flag is updated.
        FireTutorialEvent(isBuilding ? TutorialEvent.WillChangeToBuildView : TutorialEvent.WillChangeToDioramaView);
        SetFlag(TutorialBoolFlags.BuildView, isBuilding);
        FireTutorialEvent(isBuilding ? TutorialEvent.ChangedToBuildView : TutorialEvent.ChangedToDioramaView);
    }
}
