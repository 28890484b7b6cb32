/*
 * Warns, while a submission is on offer, that it would use up buildings on which another saved
 * design counts. Three notifications lead to Refresh, which works out the loss for each other
 * design and shows or hides its own object. The saved designs are cached from the first read until
 * Dispose, while stock and placed structures are read anew each time.
 */
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.System.Bootstraps;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Core.Submissions.DisplayElements;

/// <summary>
/// A line beside the submit button that names the unfinished design with which this one shares buildings. The submission uses these
/// up, so the other design must pay for them again.
/// </summary>
public sealed class SharedCopiesHint : Component, IController
{
    [Authored] private Label _text = null!;

    [Inject] private CameraDataReader _camera = null!;
    [Inject] private ChallengesDataReader _challenges = null!;
    [Inject] private ChallengeProgressDataReader _progress = null!;
    [Inject] private IStructuresDataReader _structures = null!;
    [Inject] private IInventoryDataReader _inventory = null!;
    [Inject] private ITutorialDataReader _tutorial = null!;
    [Inject] private LocaDataReader _texts = null!;

    private Action? _unsubscribe;

    /// <summary>Read at the first need: they cannot change while this design is open.</summary>
    private List<SavedBuildings>? _otherDesigns;

    public void InitializeController(ServiceLocator services)
    {
        // The subscriptions outlast hiding, since Refresh deactivates the owner itself and a later
        // notification has to bring it back.
        NotificationBuses.Application.Subscribe<ContextFinishedLoadingNotification>(Refresh, ref _unsubscribe);
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(_ => Refresh(), ref _unsubscribe);
        NotificationBuses.Core.Subscribe<StructureBecameOwnedNotification>(_ => Refresh(), ref _unsubscribe);
    }

    public void Dispose()
    {
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        _otherDesigns = null;
    }

    private void Refresh()
    {
        var losses = IsSubmissionOffered() ? FindLosses() : [];
        Owner.SetActive(losses.Count > 0);
        if (losses.Count == 0) return;
        // A kind that two designs want can count for both, so the sum can exceed the number of
        // buildings placed here.
        var count = losses.Sum(static loss => loss.Buildings);
        // The number of buildings picks the sentence, the number of designs picks the town: 3
        // buildings lost by one design give the plural text with that challenge's name.
        _text.Text = _texts.Tr(count == 1 ? "Submission_Hint_Shared_One" : "Submission_Hint_Shared_Several", new Dictionary<string, object>
        {
            ["count"] = count,
            ["town"] = losses.Count == 1
                ? ChallengeTexts.NameOf(losses[0].Challenge, _texts)
                : _texts.Tr("Submission_Hint_Shared_Towns", new Dictionary<string, object> { ["towns"] = losses.Count }),
        });
    }

    /// <summary>
    /// A null challenge fails the last pattern, which is why FindLosses may use the current
    /// challenge without a check.
    /// </summary>
    private bool IsSubmissionOffered() =>
        _camera.GetCameraViewMode() == CameraViewMode.Diorama && _progress.AllRequirementsMet()
        && !_tutorial.IsFlagSet(TutorialBoolFlags.PracticeChallenge) && _challenges.GetCurrentChallenge() is { ScheduleEventId.Id: > 0 };

    private List<(ChallengeResource Challenge, int Buildings)> FindLosses()
    {
        _otherDesigns ??= OtherDesigns.Read(_challenges.GetCurrentChallenge()!.ResourceRef);
        // Made a list so that the grouping runs once and not again for each design.
        var used = _structures.GetOwnedStructuresPlacedByUser().CountBy(static structure => structure.ResourceRef).ToList();
        return
        [
            .. _otherDesigns.Select(design => (design.Challenge, Buildings: used.Sum(kind =>
            {
                // The loss is what the other design could take with these copies minus what it can
                // take without them. If it wants 5, stock holds 2 and 4 are used here, that is
                // min(5, 6) - min(5, 2) = 3. With 5 or more in stock it is 0.
                var wanted = design.Counts.GetValueOrDefault(kind.Key);
                var left = _inventory.GetLocalItemCount(kind.Key);
                return Math.Min(wanted, left + kind.Value) - Math.Min(wanted, left);
            }))).Where(static loss => loss.Buildings > 0),
        ];
    }
}
