using System.Collections;
using Korvex.Engine.Animation;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.ChallengeRequirements.Data;

namespace Korvex.Vantor.Core.ChallengeRequirements.Controllers;

/// <summary>
/// The diorama view's panel: lists the requirements and shows whether all are met. Refreshes when the view is entered.
/// </summary>
public sealed class ChallengeRequirementDioramaController : Component, IController
{
    private const string RequirementsCompleted = "RequirementsCompleted";
    private const string ChallengeInProgress = "ChallengeInProgress";

    [Authored] private float _updateFieldsDelay = 0.25f;
    [Authored] private DioramaRequirementListItem _listItemTemplate = null!;
    [Authored] private Transform _listContentTransform = null!;

    /// <summary>Its object is active only when the challenge has requirements.</summary>
    [Authored] private Animator _infoPanelAnimator = null!;

    [Inject] private CameraDataReader _cameraDataReader = null!;
    [Inject] private ChallengeProgressDataReader? _challengeProgressDataReader;

    private readonly List<DioramaRequirementListItem> _listItems = [];
    private Action? _unsubscribeAction;

    public void InitializeController(ServiceLocator services)
    {
        foreach (var info in _challengeProgressDataReader!.GetRequirementProgress().ToArray())
        {
            var row = Templates.Instantiate(_listItemTemplate, _listContentTransform.Owner);
            row.Initialize(info, _updateFieldsDelay);
            _listItems.Add(row);
        }

        _infoPanelAnimator.Owner.SetActive(_listItems.Count > 0);
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(CameraViewModeChanged, ref _unsubscribeAction);
        Refresh();
    }

    /// <summary>The screen may be reused for the next challenge, so the rows go too.</summary>
    public void Dispose()
    {
        _unsubscribeAction?.Invoke();
        _unsubscribeAction = null;
        _challengeProgressDataReader = null;
        foreach (var row in _listItems) Destroy(row.Owner);
        _listItems.Clear();
    }

    // The screen may become active only after the camera has changed its view.
    protected override void OnEnabled() => Refresh();

    private void CameraViewModeChanged(CameraViewModeChangedNotification change)
    {
        if (_cameraDataReader.GetCameraViewMode() == CameraViewMode.Diorama) Refresh();
    }

    private void Refresh()
    {
        if (!IsActiveAndEnabled || _challengeProgressDataReader is not { } reader) return;
        StartRoutine(UpdateRows(reader));

        // The trigger of the state that is already showing is not consumed, and would undo a later change.
        var isCompleted = reader.AllRequirementsMet();
        _infoPanelAnimator.ResetTrigger(isCompleted ? ChallengeInProgress : RequirementsCompleted);
        _infoPanelAnimator.SetTrigger(isCompleted ? RequirementsCompleted : ChallengeInProgress);
    }

    private IEnumerator UpdateRows(ChallengeProgressDataReader reader)
    {
        for (var i = 0; i < _listItems.Count; i++) yield return _listItems[i].UpdateProgress(reader);
    }
}
