/*
 * Drives a voting session from picking a challenge to submitting the votes. The usual order of
 * calls is RequestChallengeToVoteOn or SelectRunToVoteOn, then RequestVotingChoicesAsync, which
 * also preloads the images, then Vote and AdvanceToNextChoice for each pair, and finally
 * SendVoting. Progress is kept as a VotingState in the voting data, written through the writer and
 * read back through the reader; the Can methods decide from it whether a step may run. Each
 * asynchronous step remembers the session number it started with and leaves the state alone once a
 * reset has changed that number.
 */
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.Voting.Config;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Meta.Voting.Notifications;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.RandomProvider;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Meta.Voting.Services;

/// <inheritdoc/>
public sealed class VotingService(
    VotingDataWriter writer, IInventoryService inventoryService, IChallengesService challengesService, IUserService userService, IRandomProvider random)
    : IVotingService
{
    private const string UnknownStateMessage = "Handling for VotingState {0} unknown!";
    private const string NoChallengeMessage = "Challenge has not been received yet!";
    private const string NoChoicesMessage = "Choices have not been received yet!";

    private static readonly ILogger _logger = LoggerProvider.Get<VotingService>();

    private readonly VotingDataReader _reader = DataReaders.Cache.Require<VotingDataReader>();
    private readonly VotingGlobalConfig _config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<VotingGlobalConfig>();
    /// <summary>
    /// Shared by all sessions, because the preload takes replacement designs from the spares that
    /// its latest Build left over.
    /// </summary>
    private readonly VotingPairBuilder _pairBuilder = new(random);

    private readonly Action _publishStateChanged = NotificationBuses.Meta.GetPublishAction<VotingStateChangedNotification>();
    private readonly Action _publishStarted = NotificationBuses.Meta.GetPublishAction<VotingStartedNotification>();
    private readonly Action _publishChallengeRequested = NotificationBuses.Meta.GetPublishAction<VotingChallengeRequestedNotification>();
    private readonly Action _publishChallengeReceived = NotificationBuses.Meta.GetPublishAction<VotingChallengeReceivedNotification>();
    private readonly Action _publishChoicesReceived = NotificationBuses.Meta.GetPublishAction<VotingChoicesReceivedNotification>();
    private readonly Action _publishCurrentChoiceChanged = NotificationBuses.Meta.GetPublishAction<VotingCurrentChoiceChangedNotification>();
    private readonly Action _publishCompleted = NotificationBuses.Meta.GetPublishAction<VotingCompletedNotification>();
    private readonly Action _publishSubmitted = NotificationBuses.Meta.GetPublishAction<VotingSubmittedNotification>();

    private readonly Action<VotingChoiceImagesLoadedNotification> _publishChoiceLoaded =
        NotificationBuses.Meta.GetPublishDataAction<VotingChoiceImagesLoadedNotification>();

    /// <summary>Counts the resets. A response that belongs to an earlier session must not change the state of the current one.</summary>
    private int _session;

    public async Task RequestChallengeToVoteOn()
    {
        ResetSession();
        // Read after the reset, which raises the number; an earlier copy would make this request
        // look outdated at once.
        var session = _session;
        try
        {
            SetVotingState(VotingState.ChallengeRequested);
            _publishChallengeRequested();
            var response = await challengesService.PickEventToVote(_reader.GetLastVotedChallengeResourceRef());
            // If this request started as session 1 and SelectRunToVoteOn has since reset to
            // session 2, the late answer is dropped and the player's selection stays.
            if (session != _session) return;

            SetChallenge(response.EventId, response.ChallengeId);
        }
        catch
        {
            if (session == _session) SetVotingState(VotingState.ChallengeRequestError);
            throw;
        }
    }

    public void SelectRunToVoteOn(ChallengeData run)
    {
        // Selecting the current run again keeps its pairs, votes and loaded images; a reset would
        // discard them.
        if (_reader.GetCurrentScheduleEventId() == run.ScheduleEventId) return;
        ResetSession();
        // Passes through the requested state although nothing is awaited, so that subscribers see
        // the same sequence as after a backend request.
        SetVotingState(VotingState.ChallengeRequested);
        _publishChallengeRequested();
        SetChallenge(run.ScheduleEventId, run.ResourceRef);
    }

    /// <summary>
    /// Only announces the opening; the voting state does not change.
    /// </summary>
    public void StartVoting() => _publishStarted();

    public async Task RequestVotingChoicesAsync()
    {
        // Stands outside the try block, so the exception it throws after a failed challenge
        // request reaches the caller without turning the state into ChoicesRequestError.
        if (!CanRequestChoices()) return;
        var session = _session;
        try
        {
            SetVotingState(VotingState.ChoicesRequested);
            var challengeRef = _reader.GetCurrentChallengeResourceRef();
            // Without a schedule event the backend is not asked. The response stays null, and the
            // pair builder then fills every place with fallback designs.
            var response = challengeRef is not null && _reader.GetCurrentScheduleEventId() is { } eventId
                ? await challengesService.VoteOptions(eventId, challengeRef.Value)
                : null;
            if (session != _session) return;

            // Offline mode and an unresolved challenge write no pairs, yet the state still moves
            // on to ChoicesReceived.
            if (Environment.IsOfflineMode) _logger.Debug("There are no designs to vote on in offline mode.");
            else if (challengeRef?.GetNull() is { } challenge)
                writer.SetVotingChoices(_pairBuilder.Build(challenge, response?.Entries ?? [], _config.ChoicesPerVoting));
            else _logger.Error("Missing ChallengeResource to create Vote Options!");
            _publishChoicesReceived();
            SetVotingState(VotingState.ChoicesReceived);
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Failed to retrieve voting choices");
            if (session == _session) SetVotingState(VotingState.ChoicesRequestError);
            throw;
        }

        // Awaited, so the caller's task ends only after the preload. It runs outside the try
        // block: an exception here does not set ChoicesRequestError.
        if (CanPreload()) await PreloadChoicesAsync(session);
    }

    public void SetVotingAnimationPlaying(bool isPlaying)
    {
        _logger.Debug("Setting VotingAnimationPlaying to {0}", isPlaying);
        writer.SetVotingAnimationPlaying(isPlaying);
    }

    /// <summary>
    /// Records the choice for the current pair only; moving on is left to AdvanceToNextChoice.
    /// </summary>
    public void Vote(VotingChoice choice)
    {
        _logger.Debug("Voted Choice {0}", choice);
        writer.SetChoice(_reader.GetCurrentChoiceIndex(), choice);
    }

    public void AdvanceToNextChoice()
    {
        var index = _reader.GetCurrentChoiceIndex() + 1;
        // Stored before anything is published, so that subscribers read the new index. With 5
        // pairs, going from 3 to 4 announces the next pair, while going from 4 to 5 completes the
        // voting and leaves the index one past the last pair.
        writer.SetCurrentChoiceIndex(index);
        _logger.Debug("Advancing to Voting Choice {0} of {1}", index, _reader.GetNeededChoiceCount());
        if (index < _reader.GetNeededChoiceCount())
        {
            _publishCurrentChoiceChanged();
            return;
        }

        SetVotingState(VotingState.VotingComplete);
        _publishCompleted();
    }

    public async Task SendVoting()
    {
        if (!CanSendVotes()) return;
        var session = _session;
        try
        {
            // Set before the backend call, so that CanSendVotes refuses a second submission while
            // this one is running.
            SetVotingState(VotingState.VotesSubmitting);
            if (_reader.GetCurrentChallengeResourceRef() is not { } challenge || CreateVoteRequest() is not { } request) return;

            var response = await challengesService.Vote(_reader.GetCurrentScheduleEventId(), challenge, request);
            // The reward and the last voted challenge are stored before the session check: the
            // backend has accepted the vote, so both hold even if the player has left this
            // session. The next RequestChallengeToVoteOn passes that challenge on.
            if (response.InventoryUpdateDTO is { } reward) inventoryService.UpdateInventoryFromDto(reward);
            writer.SetLastVotedChallengeResourceRef(challenge);
            if (session != _session) return;

            _publishSubmitted();
            SetVotingState(VotingState.VotesSubmitted);
        }
        catch (Exception exception)
        {
            _logger.Error(exception.ToShortText());
            // CanSendVotes accepts this state, so the player can retry with the same choices.
            if (session == _session) SetVotingState(VotingState.VotesSubmissionError);
            throw;
        }
    }

    /// <summary>
    /// Frees the loaded images and makes answers that are still pending count as outdated.
    /// </summary>
    public void Dispose() => ResetSession();

    /// <summary>
    /// Both values are written before the notification and the state change, so that subscribers
    /// can read the challenge at once.
    /// </summary>
    private void SetChallenge(ScheduleEventId? run, ResourceRef<ChallengeResource> challenge)
    {
        writer.SetCurrentScheduleEventId(run);
        writer.SetCurrentChallengeResourceRef(challenge);
        _publishChallengeReceived();
        SetVotingState(VotingState.ChallengeReceived);
    }

    private void SetVotingState(VotingState state)
    {
        // Repeating a state publishes nothing. Code that wants subscribers to react again must
        // publish directly, as CanRequestChoices does.
        if (state == _reader.GetVotingState()) return;
        _logger.Debug("Switching Voting State to {0}", state);
        writer.SetVotingState(state);
        _publishStateChanged();
    }

    /// <summary>
    /// Images must be destroyed before the choices are replaced, since the list holds the
    /// references to them. Images still downloading are not in it yet; VotingDesignLoader destroys
    /// those when it finds the session over. The state goes to None through the writer, without a
    /// notification.
    /// </summary>
    private void ResetSession()
    {
        _session++;
        foreach (var choice in _reader.GetChoices())
        {
            if (choice.LeftSubmissionData?.Image is { } left) EngineObject.Destroy(left);
            if (choice.RightSubmissionData?.Image is { } right) EngineObject.Destroy(right);
        }

        writer.SetVotingState(VotingState.None);
        writer.SetCurrentScheduleEventId(null);
        writer.SetCurrentChallengeResourceRef(null);
        writer.SetVotingChoices([]);
        writer.SetCurrentChoiceIndex(0);
    }

    private async Task PreloadChoicesAsync(int session)
    {
        SetVotingState(VotingState.ChoiceDataLoading);
        // The lambda compares the number given to this preload with the field's value at the time
        // of each check, so a later reset is noticed.
        var loader = new VotingDesignLoader(userService, _pairBuilder, () => session == _session);
        var choices = _reader.GetChoices();
        for (var i = 0; i < choices.Count; i++)
        {
            // Pairs load one after another, so the first can be shown while later ones are still
            // loading. False means that a reset has happened, and the state now belongs to another
            // session.
            if (!await loader.TryLoadAsync(choices[i])) return;
            _logger.Debug("Both images loaded for choice {0}", i);
            _publishChoiceLoaded(new VotingChoiceImagesLoadedNotification(i));
        }

        // Also reached at once when there are no pairs, as the loop then does nothing.
        SetVotingState(VotingState.ChoiceDataLoadedWaitingForChoice);
    }

    /// <summary>Null when a pair holds an unknown choice.</summary>
    private ChallengeVoteRequest? CreateVoteRequest()
    {
        // Example: Left on authors A and B, Equal on the next pair, then Right on a fallback
        // design and author C gives A and C in votesFor and only B in votesAgainst.
        List<UserId> votesFor = [];
        List<UserId> votesAgainst = [];
        foreach (var choice in _reader.GetChoices())
        {
            switch (choice.VotingChoice)
            {
                case VotingChoice.Left:
                    Count(choice.LeftSubmissionData, choice.RightSubmissionData);
                    break;
                case VotingChoice.Right:
                    Count(choice.RightSubmissionData, choice.LeftSubmissionData);
                    break;
                case VotingChoice.None or VotingChoice.Equal:
                    break;
                default:
                    _logger.Error("Unknown VotingChoice {0}!", choice.VotingChoice);
                    return null;
            }
        }

        return new ChallengeVoteRequest { VotesFor = votesFor, VotesAgainst = votesAgainst };

        void Count(VotingSubmissionData? winner, VotingSubmissionData? loser)
        {
            // Fallback designs have no user id and are skipped one side at a time, so the two
            // lists can differ in length.
            if (winner?.UserId is { } winnerId) votesFor.Add(winnerId);
            if (loser?.UserId is { } loserId) votesAgainst.Add(loserId);
        }
    }

    private bool CanRequestChoices()
    {
        var state = _reader.GetVotingState();
        switch (state)
        {
            case VotingState.None or VotingState.ChallengeRequested:
                _logger.Error("Challenge requested!");
                return false;
            case VotingState.ChallengeRequestError:
                _logger.Error(NoChallengeMessage);
                // Published directly because the state stays the same and SetVotingState would
                // skip it.
                _publishStateChanged();
                throw new InvalidOperationException("Voting Challenge Not Loaded Error");
            case VotingState.ChallengeReceived:
                return true;
            case VotingState.ChoicesRequested:
                _logger.Debug("Choices already requested.");
                return false;
            case VotingState.ChoicesRequestError:
                _logger.Debug("Retry to request choices.");
                return true;
            // The range arms here and in the other checks compare the numeric values of
            // VotingState, so reordering its members or inserting one changes which arm applies.
            case >= VotingState.ChoicesReceived and <= VotingState.VotesSubmissionError:
                _logger.Debug("Choices already received.");
                return false;
            default:
                _logger.Error(UnknownStateMessage, state);
                return false;
        }
    }

    /// <summary>A subscriber may have changed the state since the pairs were published.</summary>
    private bool CanPreload()
    {
        var state = _reader.GetVotingState();
        switch (state)
        {
            case VotingState.ChoicesReceived:
                return true;
            case VotingState.ChoiceDataLoading:
                _logger.Debug("Images already requested.");
                return false;
            case >= VotingState.ChoiceDataLoadedWaitingForChoice and <= VotingState.VotesSubmissionError:
                _logger.Debug("Choices already received.");
                return false;
            case >= VotingState.None and <= VotingState.ChallengeRequestError:
                _logger.Error(NoChallengeMessage);
                break;
            case >= VotingState.ChallengeReceived and <= VotingState.ChoicesRequestError:
                _logger.Error(NoChoicesMessage);
                break;
            default:
                _logger.Error(UnknownStateMessage, state);
                break;
        }

        // Reached only from the arms that break. CanRequestChoices accepts this state, so the
        // choices can be requested again.
        SetVotingState(VotingState.ChoicesRequestError);
        return false;
    }

    private bool CanSendVotes()
    {
        var state = _reader.GetVotingState();
        // With 5 pairs this holds from index 4 on, so the votes can be sent from the last pair
        // without a further AdvanceToNextChoice.
        var isOnLastPair = _reader.GetCurrentChoiceIndex() >= _reader.GetNeededChoiceCount() - 1;
        switch (state)
        {
            case >= VotingState.None and <= VotingState.ChallengeRequestError:
                _logger.Error(NoChallengeMessage);
                return false;
            case >= VotingState.ChallengeReceived and <= VotingState.ChoicesRequestError:
                _logger.Error(NoChoicesMessage);
                return false;
            // Must stay above the range arm that also covers this state; on earlier pairs the
            // condition fails and that arm refuses the submission.
            case VotingState.ChoiceDataLoadedWaitingForChoice when isOnLastPair:
            case VotingState.VotingComplete:
                return true;
            case >= VotingState.ChoicesReceived and <= VotingState.ChoiceDataLoadedWaitingForChoice:
                _logger.Error("Voting is not complete yet!");
                return false;
            case VotingState.VotesSubmitting or VotingState.VotesSubmitted:
                _logger.Debug("Voting already submitted or submitting.");
                return false;
            case VotingState.VotesSubmissionError:
                _logger.Debug("Retry to submit voting.");
                return true;
            default:
                _logger.Error(UnknownStateMessage, state);
                return false;
        }
    }
}
