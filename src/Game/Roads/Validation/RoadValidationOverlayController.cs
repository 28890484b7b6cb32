/*
 * Turns the latest road validation result into a player-facing message. Notifications only store
 * the result, and a routine on a shared runner polls it and updates the label. A result without a
 * text hides the owner object, so null serves as the signal for "nothing to show" throughout. The
 * end of a placement clears the stored result and hides the message at once. Initialization must
 * run before any of this works, and disposal undoes both the subscriptions and the routine.
 */
using System.Collections;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Core.Roads.Controllers;

/// <summary>
/// Shows why the drawn road cannot be built, or what it will remove. Refreshes at a fixed rate so that the text does not flicker.
/// </summary>
public sealed class RoadValidationOverlayController : ControllerComponent, IController
{
    private const float RefreshSeconds = 0.15f;

    private static readonly ILogger _logger = LoggerProvider.Get<RoadValidationOverlayController>();

    [Authored] private Label _text = null!;

    [Inject] private IRoutineRunner _routineRunner = null!;
    [Inject] private LocaDataReader _locaDataReader = null!;
    [Inject] private IStructuresDataReader _structures = null!;

    private RoutineHandle? _updateRoutine;
    private Action? _unsubscribeNotificationsAction;
    private ValidationResult _lastReceivedResult;

    public void InitializeController(ServiceLocator services)
    {
        var bus = NotificationBuses.Core;
        // All three subscriptions collect into the same action, so disposal can end them with a
        // single call.
        bus.Subscribe<RoadValidatedNotification>(OnRoadValidated, ref _unsubscribeNotificationsAction);
        bus.Subscribe<PlacementConfirmationNotification>(OnPlacementEnded, ref _unsubscribeNotificationsAction);
        bus.Subscribe<PlacementCancelledNotification>(OnPlacementEnded, ref _unsubscribeNotificationsAction);
        Owner.SetActive(false);

        // The shared runner keeps the routine going while this object is inactive.
        _updateRoutine = _routineRunner.StartRoutine(ManualUpdate());
    }

    /// <summary>
    /// May run twice, once from an owner and again on destruction. Clearing both fields makes the
    /// second call do nothing.
    /// </summary>
    public void Dispose()
    {
        _unsubscribeNotificationsAction?.Invoke();
        _unsubscribeNotificationsAction = null;
        if (_updateRoutine is not null) _routineRunner.StopRoutine(_updateRoutine);
        _updateRoutine = null;
    }

    protected override void OnDestroyed() => Dispose();

    /// <summary>
    /// Null means that the result has no fixed failure text, which leaves the choice to the
    /// caller's switch.
    /// </summary>
    private static string? LocaIdOf(ValidationResult result) => result switch
    {
        ValidationResult.RoadFailOutOfBounds => "PlacementWarning_OutOfBounds",
        ValidationResult.RoadFailTooClose => "ScenarioBuildView_InvalidPlacement_MinimumRoadDistance",
        ValidationResult.RoadFailLength => "ScenarioBuildView_InvalidPlacement_MinimumRoadLength",
        ValidationResult.RoadFailCurveAngle => "ScenarioBuildView_InvalidPlacement_MinimumCurveAngle",
        ValidationResult.RoadFailJunctionTooManyRoads => "ScenarioBuildView_InvalidPlacement_MaximumJunctionConnections",
        ValidationResult.RoadFailJunctionMinAngle => "ScenarioBuildView_InvalidPlacement_MinimumJunctionAngle",
        ValidationResult.RoadFailJunctionMinDistance => "ScenarioBuildView_InvalidPlacement_MinimumJunctionDistance",
        ValidationResult.RoadFailJunctionKtype => "ScenarioBuildView_InvalidPlacement_KJunction",
        _ => null,
    };

    /// <summary>
    /// If several results arrive between two refreshes, only the last one is shown.
    /// </summary>
    private void OnRoadValidated(RoadValidatedNotification notification) => _lastReceivedResult = notification.ValidationResult;

    private void OnPlacementEnded()
    {
        // Without this reset, the next refresh would bring the old message back after the object
        // was hidden.
        _lastReceivedResult = ValidationResult.None;
        Owner.SetActive(false);
    }

    private IEnumerator ManualUpdate()
    {
        var timer = 0f;
        // The runner outlives this component, so the loop itself has to end once the component is
        // gone.
        while (!IsMissing(this))
        {
            timer += Time.Delta;
            // With frames of 0.04 seconds the timer reads 0.04, 0.08, 0.12 and 0.16, so the fourth
            // frame refreshes and counting restarts from zero.
            if (timer > RefreshSeconds)
            {
                UpdateResultText(_lastReceivedResult);
                timer = 0f;
            }

            yield return null;
        }
    }

    private void UpdateResultText(ValidationResult result)
    {
        var text = TextOf(result);
        // The label keeps its old text when there is none to show, as the object is hidden anyway.
        if (text is not null) _text.Text = text;
        Owner.SetActive(text is not null);
    }

    private string? TextOf(ValidationResult result)
    {
        if (LocaIdOf(result) is { } id) return _locaDataReader.Tr(id);

        switch (result)
        {
            // A valid road can still carry a message, because building it may remove structures.
            case ValidationResult.Success:
                return DescribeClearance();
            case ValidationResult.None:
            case ValidationResult.StructureFailOutOfBounds or ValidationResult.StructureFailOther:
                return null;
            case ValidationResult.RoadFailOther:
                _logger.Error("Unspecified road validation failure");
                return "Invalid Road";
            default:
                _logger.Error("Unknown validation result type to show: {0}", result);
                return null;
        }
    }

    /// <summary>
    /// Counts afresh at each refresh, so the number follows the structures even while the result
    /// stays the same.
    /// </summary>
    private string? DescribeClearance()
    {
        var count = 0;
        foreach (var (id, reason) in _structures.GetInvalidStructures())
        {
            // Structures that are invalid for another reason are left out, and so are brushed
            // ones, which the road clears without a mention.
            if (reason == CollisionReason.CollideWithNewRoad && _structures.GetStructure(id).StructureType != StructureType.BrushedStructure) count++;
        }

        // Zero hides the message, one has its own wording, and a larger number such as 3 is passed
        // into the text as "count".
        return count switch
        {
            0 => null,
            1 => _locaDataReader.Tr("ScenarioBuildView_RoadClearsOne"),
            _ => _locaDataReader.Tr("ScenarioBuildView_RoadClears", new Dictionary<string, object> { ["count"] = count }),
        };
    }
}
