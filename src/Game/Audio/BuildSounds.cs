/*
 * Turns notifications of the building tools into sounds, at most one cue per frame. The handlers
 * pass cues to Request, which keeps the highest in _pending; OnLateUpdate then takes that cue,
 * clears it and plays it. The star, the bulldozer and the camera's view bypass this queue and call
 * the audio handler directly. InitializeController makes the subscriptions, and Dispose drops them
 * and resets what could still sound.
 */
using Korvex.Quendel.Audio.AudioEventHandler;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Notifications;
using Korvex.Vantor.Core.Bulldozing.Notifications;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;
using Korvex.Vantor.Core.PlacementFeedback.Data;
using Korvex.Vantor.Core.PlacementFeedback.Notifications;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Global.Audio;

/// <summary>
/// Plays the audio events of the building tools. One action sends many notifications (a new road also deletes roads, houses and
/// trees), so each frame plays only its most important cue, and brushes are rate-limited.
/// </summary>
[SkipWithout(typeof(IStructuresDataReader))]
public sealed class BuildSounds : ControllerComponent, IController
{
    /// <summary>
    /// Counts from the last cue played, whatever its kind, but holds back only cues up to Remove.
    /// </summary>
    private const float MinRepeatSeconds = 0.2f;

    /// <summary>The structure that reaches the minimum lands first.</summary>
    private const float StarDelaySeconds = 0.4f;

    /// <summary>In tiles of volume: a bench or a kiosk is small, an ordinary house is not, a church or a hotel is large.</summary>
    private const int MaxSmallVolume = 8;
    /// <summary>
    /// Both bounds are inclusive: 2 x 2 x 2 = 8 is small, 9 to 35 is ordinary, and 3 x 4 x 3 = 36
    /// is large.
    /// </summary>
    private const int MinLargeVolume = 36;

    /// <summary>
    /// Indexed by the cue's number, which works only while the enum's values run from 0 without
    /// gaps.
    /// </summary>
    private static readonly string[] _eventNames = Enum.GetNames<Cue>();

    [Authored] private AudioEventHandler _handler = null!;

    [Inject] private IStructuresDataReader _structures = null!;
    [Inject] private PlacementFeedbackDataReader _input = null!;
    [Inject] private NatureBrushDataReader _nature = null!;
    [Inject] private CameraDataReader _camera = null!;
    [Inject] private IConfigDataReader _configs = null!;

    /// <summary>Null in the scenario editor, which has no requirements.</summary>
    [Inject(Optional = true)] private ChallengeProgressDataReader? _progress;

    private Action? _unsubscribe;
    private Cue _pending;
    /// <summary>
    /// Negative infinity lets the first cue pass the rate limit.
    /// </summary>
    private double _lastPlayedAt = double.NegativeInfinity;
    /// <summary>
    /// Both parts are null while the dragged structure snaps to nothing.
    /// </summary>
    private (SegmentId? Road, StructureId? Neighbour) _snappedTo;
    /// <summary>
    /// Holds the latest validation until a cancellation or the release of the button clears it.
    /// </summary>
    private bool _isRoadRefused;
    private bool _isBulldozing;
    private bool _isMinimumMet;
    /// <summary>
    /// Positive infinity means that no star is due.
    /// </summary>
    private double _starAt = double.PositiveInfinity;

    /// <summary>
    /// Named like the handler's events, in ascending priority. Those up to <see cref="Remove"/> can repeat quickly.
    /// </summary>
    private enum Cue
    {
        None,
        Draw,
        Snap,
        Uproot,
        Plant,
        Remove,
        Refused,
        PickUp,
        SetDownSmall,
        SetDown,
        SetDownLarge,
        Road,
    }

    public void InitializeController(ServiceLocator services)
    {
        // Read before subscribing, so a challenge that starts with its minimum met plays no star.
        _isMinimumMet = IsMinimumMet();
        var bus = NotificationBuses.Core;
        bus.Subscribe<StructurePlacementBeganNotification>(_ => OnDragBegan(), ref _unsubscribe);
        bus.Subscribe<BeingPlacedStructureMovedNotification>(_ => OnDragged(), ref _unsubscribe);
        bus.Subscribe<BeingPlacedStructureCanceledNotification>(_ => Request(Cue.Refused), ref _unsubscribe);
        bus.Subscribe<StructurePlacedNotification>(n => Request(n.BeingPlacedStructureId is null ? Cue.Plant : SetDownCue(n.StructureId)), ref _unsubscribe);
        bus.Subscribe<StructureDestroyedNotification>(_ => Request(Cue.Remove), ref _unsubscribe);
        bus.Subscribe<UpdateNatureBrushPaintNotification>(OnPainted, ref _unsubscribe);
        bus.Subscribe<DestroyNaturePropNotification>(_ => Request(Cue.Uproot), ref _unsubscribe);
        bus.Subscribe<ChallengeRequirementsUpdatedNotification>(OnRequirementsUpdated, ref _unsubscribe);
        bus.Subscribe<RoadPointCreatedNotification>(n => RequestIfDrawn(n.ViewType), ref _unsubscribe);
        bus.Subscribe<RoadSegmentCreatedNotification>(n => RequestIfBuilt(Cue.Road, n.RoadGraphViewType), ref _unsubscribe);
        bus.Subscribe<RoadSegmentDeletedNotification>(n => RequestIfBuilt(Cue.Remove, n.RoadGraphViewType), ref _unsubscribe);
        // Relies on the order of ValidationResult: whatever ranks above Success counts as a
        // refusal.
        bus.Subscribe<RoadValidatedNotification>(n => _isRoadRefused = n.ValidationResult > ValidationResult.Success, ref _unsubscribe);
        bus.Subscribe<PlacementCancelledNotification>(() => _isRoadRefused = false, ref _unsubscribe);
        bus.Subscribe<InputActiveChangedNotification>(OnInputActiveChanged, ref _unsubscribe);
        bus.Subscribe<BeginBulldozeAroundNotification>(() => SetBulldozing(true), ref _unsubscribe);
        bus.Subscribe<EndBulldozeAroundNotification>(() => SetBulldozing(false), ref _unsubscribe);
        bus.Subscribe<CameraViewModeChangedNotification>(_ => ApplySnapshot(), ref _unsubscribe);
        // The notification reports only changes, so the current view has to be applied once here.
        ApplySnapshot();
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        _pending = Cue.None;
        _starAt = double.PositiveInfinity;
        // Stops the bulldozer if its end was never announced; otherwise this does nothing.
        SetBulldozing(false);
    }

    protected override void OnLateUpdate()
    {
        // Independent of the cues, so the star can sound in the same frame as one of them.
        if (Time.ExactRealSeconds >= _starAt)
        {
            _starAt = double.PositiveInfinity;
            _handler.PlayAudioEvent("Star");
        }

        var cue = _pending;
        _pending = Cue.None;
        // A cue held back is dropped, not delayed, because _pending is already cleared. After a
        // Road at 10.0 s, a Draw at 10.1 s is lost, while a SetDown at 10.1 s plays.
        if (cue == Cue.None || (cue <= Cue.Remove && Time.ExactRealSeconds - _lastPlayedAt < MinRepeatSeconds)) return;
        _lastPlayedAt = Time.ExactRealSeconds;
        _handler.PlayAudioEvent(_eventNames[(int)cue]);
    }

    private void Request(Cue cue)
    {
        // The order of arrival does not matter: a road that also removes a house requests Remove
        // (5) and Road (11), and Road wins either way.
        if (cue > _pending) _pending = cue;
    }

    private void RequestIfBuilt(Cue cue, RoadGraphViewType view)
    {
        if (view != RoadGraphViewType.Preview) Request(cue);
    }

    private void RequestIfDrawn(RoadGraphViewType view)
    {
        // The reverse of RequestIfBuilt: only points of the preview count as drawing.
        if (view == RoadGraphViewType.Preview) Request(Cue.Draw);
    }

    private Cue SetDownCue(StructureId id)
    {
        // Without a config there is no volume to judge, so the middle cue is used.
        if (_configs.GetStructureConfig(_structures.GetStructure(id).ResourceRef) is not { } kind) return Cue.SetDown;
        return (kind.TileWidth * kind.TileLength * kind.TileHeight) switch
        {
            <= MaxSmallVolume => Cue.SetDownSmall,
            >= MinLargeVolume => Cue.SetDownLarge,
            _ => Cue.SetDown,
        };
    }

    /// <summary>
    /// False also when there is no progress reader or no total to report, so the scenario editor
    /// gets no star.
    /// </summary>
    private bool IsMinimumMet() => _progress?.GetTotalStructuresAmountProgress() is { ProgressMet: true };

    private void OnRequirementsUpdated()
    {
        var wasMet = _isMinimumMet;
        _isMinimumMet = IsMinimumMet();
        // Only the step from unmet to met sets the time. Reached at 12.0 s, the star plays in the
        // first late update from 12.4 s on.
        if (_isMinimumMet && !wasMet) _starAt = Time.ExactRealSeconds + StarDelaySeconds;
    }

    private void OnDragBegan()
    {
        // Forgets the previous drag's target, so snapping to the same neighbour again is heard.
        _snappedTo = default;
        Request(Cue.PickUp);
    }

    private void OnDragged()
    {
        var snap = _structures.GetLastSnappingEvaluation();
        var target = (snap?.SegmentId, snap?.StructureId);
        // Sounds only when the target changes. Losing the snap is silent but stores the empty
        // target, so returning to the same segment sounds again.
        if (snap is not null && target != _snappedTo) Request(Cue.Snap);
        _snappedTo = target;
    }

    private void OnPainted()
    {
        // Paint updates that leave no new props to place stay silent.
        if (_nature.GetNewNaturePropsToPlace().Count > 0) Request(Cue.Plant);
    }

    /// <summary>A road is invalid for much of any stroke, so it counts as refused only when the button is released.</summary>
    private void OnInputActiveChanged()
    {
        if (_input.IsInputActive() || !_isRoadRefused) return;
        // Cleared so that a later release stays silent unless a new validation fails.
        _isRoadRefused = false;
        Request(Cue.Refused);
    }

    private void SetBulldozing(bool isBulldozing)
    {
        // Repeated begin or end notifications must not start or stop the event twice.
        if (isBulldozing == _isBulldozing) return;
        _isBulldozing = isBulldozing;
        if (isBulldozing) _handler.PlayAudioEvent("Bulldozer");
        else _handler.StopAudioEvent("Bulldozer");
    }

    private void ApplySnapshot() => _handler.PlayAudioEvent(_camera.GetCameraViewMode() == CameraViewMode.Diorama ? "FarView" : "NearView");
}
