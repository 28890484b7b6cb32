using Korvex.Engine.Animation;
using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Notifications;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>Decides what follows a submission: the result panel, or in the practice challenge the tutorial's rewards.</summary>
public sealed class SubmissionController : Component, IController
{
    /// <summary>The result panel's animator.</summary>
    [Authored] private Animator _animator = null!;
    [Authored] private SubmissionResultController _submissionResult = null!;

    [Inject] private ITutorialService _tutorialService = null!;
    [Inject] private ITutorialDataReader _tutorialDataReader = null!;
    [Inject] private RoutingDataReader _routingDataReader = null!;

    private Action? _unregisterNotifications;

    public void InitializeController(ServiceLocator services)
    {
        var isPractice = _tutorialDataReader.IsFlagSet(TutorialBoolFlags.PracticeChallenge);
        _submissionResult.Owner.SetActive(!isPractice);
        if (isPractice) return;

        // The result panel clears the flag in its own handler. It is a child of this object, so it subscribes later.
        NotificationBuses.Application.Subscribe<LevelUpFinishedStateUpdatedNotification>(OnLevelUpFinishedStateUpdated, ref _unregisterNotifications);
    }

    /// <summary>Animation event.</summary>
    public void OnCanShowTutorialRewards()
    {
        _tutorialService.FireTutorialEvent(TutorialEvent.CanShowTutorialRewards);

        // The tutorial swaps its practice inventory for the real one, which publishes no change.
        foreach (var display in Find.All<CurrencyDisplay>(includePersistent: true)) display.Initialize();
    }

    public void Dispose()
    {
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
    }

    private void OnLevelUpFinishedStateUpdated()
    {
        if (_routingDataReader.IsLevelUpFinished()) _animator.SetTrigger(AnimatorHashUtils.LevelUpFinished);
    }
}
