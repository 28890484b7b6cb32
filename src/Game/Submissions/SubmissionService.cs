using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Core.Submissions.Notifications;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Utilities;
using Nimbral.ClientAPI;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Challenge;

namespace Korvex.Vantor.Core.Submissions.Services;

/// <inheritdoc/>
public sealed class SubmissionService(
    SubmissionDataWriter writer, IInventoryService inventoryService, IChallengesService challengesService, IChallengeSaveGameService saveGameService)
    : ISubmissionService
{
    private const int MaxUploadAttempts = 2;

    private static readonly ILogger _logger = LoggerProvider.Get<SubmissionService>();

    private readonly SubmissionDataReader _reader = DataReaders.Cache.Require<SubmissionDataReader>();
    private readonly IInventoryDataReader _inventoryDataReader = DataReaders.Cache.Require<IInventoryDataReader>();
    private readonly ChallengesDataReader _challengesDataReader = DataReaders.Cache.Require<ChallengesDataReader>();
    private readonly ITutorialDataReader _tutorialDataReader = DataReaders.Cache.Require<ITutorialDataReader>();
    private readonly Action _publishStateChanged = NotificationBuses.Core.GetPublishAction<SubmissionStateChangedNotification>();
    private readonly Action<SubmissionCompletedNotification> _publishCompleted =
        NotificationBuses.Core.GetPublishDataAction<SubmissionCompletedNotification>();

    private int _progressionBefore;
    private bool _isDisposed;

    private int Progression => _inventoryDataReader.GetLocalItemCount(Balancing.Singleton<CurrenciesSingleton>().UserProgression);

    public async Task SubmitChallenge(ChallengeData challenge, byte[] screenshotByteArray)
    {
        if (_tutorialDataReader.IsFlagSet(TutorialBoolFlags.PracticeChallenge))
        {
            inventoryService.ResetLocalDeltas();
            _publishCompleted(new SubmissionCompletedNotification(0, 0));
            return;
        }

        // The structures' loading step may run after the one that creates this service.
        var structures = DataReaders.Cache.Require<IStructuresDataReader>();
        await PurchaseRequiredStructures(structures);
        var request = new ChallengeSubmissionRequest { Screenshot = screenshotByteArray, UsedStructures = GetUsedStructures(structures) };

        // An unconfirmed submission may have added its experience already.
        if (!_reader.IsUnconfirmed()) _progressionBefore = Progression;
        NoteSending(challenge);
        ChallengeSubmissionResponse response;
        try
        {
            response = await Upload(challenge, request);
        }
        catch when (!_isDisposed)
        {
            // From now on the player may change the design.
            ChangeFiles(() => SentDesigns.Remove(challenge.ResourceRef));
            throw;
        }

        writer.SetUnconfirmed(false);
        inventoryService.ResetLocalDeltas();
        inventoryService.UpdateInventoryFromDto(response.InventoryUpdateDTO);
        ChangeFiles(saveGameService.WipeCurrentChallengeData);

        // The query may hold an access signature.
        _logger.Info("Submission successful! Uploaded picture URL: {0}", response.Submission?.Screenshot?.Split('?')[0]);
        _publishCompleted(new SubmissionCompletedNotification(_progressionBefore, Progression - _progressionBefore));
    }

    public void SetSubmissionState(SubmissionState state)
    {
        if (_reader.GetSubmissionState() == state) return;
        writer.SetSubmissionState(state);
        _publishStateChanged();
    }

    public void Dispose() => _isDisposed = true;

    private static List<ResourceQuantity> GetUsedStructures(IStructuresDataReader structures) =>
    [
        .. structures.GetPlacedStructureAmounts(structures).Select(static placed => new ResourceQuantity
        {
            ResourceRef = ResourceRefUtils.Convert<StructureResource, ItemResource>(placed.Key),
            Quantity = placed.Value,
        }),
    ];

    /// <summary>
    /// Retries when there was no response. The backend may have accepted and charged it, and then replaces it without charging
    /// twice; reporting a failure would leave the player without the tickets for another try.
    /// </summary>
    private async Task<ChallengeSubmissionResponse> Upload(ChallengeData challenge, ChallengeSubmissionRequest request)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return await challengesService.SubmitEntry(challenge.ScheduleEventId, challenge.ResourceRef, request);
            }
            catch (Error error) when (error.IsTimeout && attempt < MaxUploadAttempts && !_isDisposed)
            {
                _logger.Warn("The submission got no answer and is sent again");
            }
            catch (Error) when (attempt > 1 && !_isDisposed)
            {
                if (await FindAcceptedEntry(challenge) is { } response) return response;
                throw;
            }
        }
    }

    /// <summary>Asks whether an upload without a response was accepted. Null when it was not, or when that stays unknown.</summary>
    private async Task<ChallengeSubmissionResponse?> FindAcceptedEntry(ChallengeData challenge)
    {
        // A listed entry could be the earlier design, which the player may have changed since.
        if (_reader.IsUnconfirmed()) return null;

        var earlier = ScreenshotOf(challenge);
        try
        {
            await challengesService.RequestUserSubmissions();
            if (ScreenshotOf(challenge) is not { } screenshot || screenshot == earlier) return null;
            await inventoryService.RefreshAsync();
            return new ChallengeSubmissionResponse { Submission = new() { Screenshot = screenshot } };
        }
        catch (Error)
        {
            writer.SetUnconfirmed(true);
            return null;
        }
    }

    private string? ScreenshotOf(ChallengeData challenge) =>
        _challengesDataReader.GetUserSubmissionForChallenge(challenge.ScheduleEventId)?.ScreenshotLocation;

    private Task PurchaseRequiredStructures(IStructuresDataReader structures)
    {
        var missing = structures.GetNotOwnedStructures().CountBy(id => structures.GetStructure(id).ResourceRef);
        return inventoryService.PurchaseStructureAsync(onlyRequiredAmountOfPurchases: true, [.. missing.Select(static kind => (kind.Key, kind.Value))]);
    }

    /// <summary>Without the current list, a newer design could later pass for the one that is sent now.</summary>
    private void NoteSending(ChallengeData challenge)
    {
        if (!_challengesDataReader.AreUserSubmissionsCurrent) return;
        ChangeFiles(() => SentDesigns.Add(challenge.ResourceRef, challenge.ScheduleEventId, ScreenshotOf(challenge)));
    }

    /// <summary>The design itself is on its way or accepted, so a file that cannot be changed must not fail the submission.</summary>
    private static void ChangeFiles(Action change)
    {
        try
        {
            change();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            _logger.Error(exception, "The save of the submitted design could not be updated");
        }
    }
}
