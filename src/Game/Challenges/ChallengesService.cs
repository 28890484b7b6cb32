/*
 * Moves challenge data from the backend into the client's shared challenge model. The fetching
 * methods await an API call, convert the response with the mappers and store it through the
 * writer. For the schedule, the player's submissions and ratings, a notification follows once the
 * data is stored, so that subscribers read the new state through ChallengesDataReader. Submitting
 * and voting pass straight through to the API and store nothing. Between fetches,
 * UpdateChallengePhases moves the phases on by the clock, and it has to be called for that to
 * happen.
 */
using Korvex.Nimbral.Libs.Rest.Challenge;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.Challenges.Config;
using Korvex.Vantor.Meta.Challenges.Notifications;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.Common.Scheduling.Model;
using Vantor.ClientAPI.Challenge;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.Model;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Global.Challenge.Services;

/// <inheritdoc cref="IChallengesService"/>
public sealed class ChallengesService : IChallengesService
{
    private static readonly ILogger _logger = LoggerProvider.Get<ChallengesService>();

    private readonly ChallengesDataReader _reader = DataReaders.Cache.Require<ChallengesDataReader>();
    private readonly ChallengesGlobalConfig _config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<ChallengesGlobalConfig>();
    private readonly Action _publishChallenges = NotificationBuses.Meta.GetPublishAction<ViewableChallengesUpdatedNotification>();
    private readonly Action _publishSubmissions = NotificationBuses.Meta.GetPublishAction<UserSubmissionsUpdatedNotification>();
    private readonly Action _publishRated = NotificationBuses.Meta.GetPublishAction<SubmissionRatedNotification>();
    /// <summary>
    /// Events whose rating request is still running. RateUserSubmission adds the id before the call
    /// and removes it when the call ends, so that one event is not rated twice at once.
    /// </summary>
    private readonly HashSet<ScheduleEventId> _ratingsInFlight = [];
    private readonly ChallengesDataWriter _writer;
    private readonly IChallengeApiAsync _api;
    private readonly ISchedulingApiAsync _scheduling;
    private readonly IInventoryService _inventory;
    private readonly IMessageInboxService _inbox;
    private readonly IUserService _users;

    public ChallengesService(
        ChallengesDataWriter writer,
        IChallengeApi frameDrivenApi,
        IChallengeApiAsync api,
        ISchedulingApiAsync scheduling,
        IInventoryService inventory,
        IMessageInboxService inbox,
        IUserService users)
    {
        _writer = writer;
        FrameDrivenApi = frameDrivenApi;
        _api = api;
        _scheduling = scheduling;
        _inventory = inventory;
        _inbox = inbox;
        _users = users;
        CreateDebugChallenges();
    }

    /// <summary>The callback-based API. The service's own requests all use the task-based one.</summary>
    public IChallengeApi FrameDrivenApi { get; }

    /// <summary>
    /// Replaces the whole list. With DaysToViewInPast at 7 and DaysToViewInAdvance at 1, the
    /// request covers the eight days from a week ago to this time tomorrow.
    /// </summary>
    public async Task RequestViewableChallenges()
    {
        var start = Time.UtcNow.AddDays(-_config.DaysToViewInPast);
        var end = Time.UtcNow.AddDays(_config.DaysToViewInAdvance);
        _logger.Debug("Requesting viewable Challenges from {0} to {1}", start, end);
        var response = await _scheduling.ListViewableEvents(start, end);

        // ToList runs the mapping once, here. A lazy sequence would build fresh instances at each
        // enumeration and lose the phases that are updated in place.
        var challenges = (response.Events ?? []).SelectMany(ChallengesOf).ToList();
        _logger.Debug("Got {0} viewable challenges", challenges.Count);
        _writer.SetViewableChallenges(challenges);
        _publishChallenges();
    }

    public async Task RequestUserSubmissions()
    {
        _logger.Debug("Requesting User Submissions");
        // Set before the await, so the submissions count as outdated while the request runs and
        // stay so if it fails. The old entries remain readable.
        _writer.SetUserSubmissionsOutdated();
        var response = await _api.ListUserSubmissions();

        var submissions = new Dictionary<ScheduleEventId, UserSubmissionData>();
        // If two entries name the same event, the first is kept and the second only logged. Add
        // would throw here and lose the whole refresh.
        foreach (var entry in response.Entries ?? [])
            if (!submissions.TryAdd(entry.EventId, ChallengeDTOMapper.Map(entry)))
                _logger.Error("Skipping a second submission for event {0}", entry.EventId);
        _logger.Debug("Got {0} User Submissions", submissions.Count);
        _writer.SetUserSubmissions(submissions);
        SentDesigns.Settle(submissions);
        _publishSubmissions();
    }

    public async Task GetTopSubmissionsForChallenge(ScheduleEventId scheduleEventId, ResourceRef<ChallengeResource> challengeResource)
    {
        var response = await _api.ListTopSubmissions(scheduleEventId, challengeResource);
        // A response without entries is stored as an empty list, which the reader can tell from a
        // challenge never fetched, for which it returns null.
        _writer.SetTopSubmissionsForChallenge(scheduleEventId, response?.Entries?.ConvertAll(TopSubmissionDtoConverter.ConvertDtoToData) ?? []);
    }

    public Task RateUnratedChallenges(IList<ChallengeData> challenges)
    {
        var ratings = new List<Task>();
        foreach (var challenge in challenges)
        {
            // The enum values fall as time passes: Voting (3) and above are skipped, while
            // Finished (2), FinishedNotVisible (1) and Archived (0) go on to be rated.
            if (challenge.ChallengePhase >= ChallengePhase.Voting) continue;
            if (_reader.GetUserSubmissionForChallenge(challenge.ScheduleEventId) is { } submission and not { Rated: true, RewardClaimed: true })
                ratings.Add(RateUserSubmission(submission));
        }

        if (ratings.Count > 0) _logger.Debug("Requesting Rating for {0} User Submissions", ratings.Count);
        // The requests run side by side. WhenAll waits for all of them even when one fails, so the
        // other ratings are still applied before the returned task fails.
        return Task.WhenAll(ratings);
    }

    public async Task RateUserSubmission(UserSubmissionData submission)
    {
        // A rated submission returns before Add, so its id does not enter the set. Add gives false
        // while a request for the event is running, and this call then completes at once without
        // waiting for that request.
        if (submission.Rated || !_ratingsInFlight.Add(submission.ScheduleEventId)) return;
        try
        {
            ApplyRating(await _api.RateSubmission(submission.ScheduleEventId, submission.ChallengeResourceRef));
        }
        finally
        {
            // Runs on failure too, since an id left in the set would block every later attempt to
            // rate this event.
            _ratingsInFlight.Remove(submission.ScheduleEventId);
        }
    }

    public void UpdateUserSubmission(ChallengePersonalSubmissionDto submission) =>
        _writer.UpdateUserSubmission(submission.EventId, ChallengeDTOMapper.Map(submission));

    public async Task ClaimRewardsForUserSubmission(UserSubmissionData userSubmission)
    {
        if (userSubmission.RewardClaimed) return;
        var response = await _api.ClaimReward(userSubmission.ScheduleEventId, userSubmission.ChallengeResourceRef);
        if (response.InventoryUpdateDTO is { } update) _inventory.UpdateInventoryFromDto(update);
    }

    public void SetCurrentChallenge(ChallengeData challenge) => _writer.SetCurrentChallenge(challenge);

    public void UpdateChallengePhases()
    {
        var now = Time.UtcNow;
        foreach (var challenge in _reader.GetViewableChallenges())
        {
            if (challenge.ChallengePhase < ChallengePhase.Voting) continue;
            // The latest time is tested first because the first match wins. With voting from 12:00
            // to 14:00, a challenge still in Submission becomes Voting at 13:00, but goes straight
            // to Finished if the first check is at 14:05. Before SubmissionTimeUtc nothing matches
            // and the phase stays.
            if (now >= challenge.EndVotingTimeUtc) Advance(challenge, ChallengePhase.Finished, "ArchiveTimeUtc", challenge.EndVotingTimeUtc);
            else if (now >= challenge.VotingTimeUtc) Advance(challenge, ChallengePhase.Voting, "VotingTimeUtc", challenge.VotingTimeUtc);
            else if (now >= challenge.SubmissionTimeUtc) Advance(challenge, ChallengePhase.Submission, "SubmissionTimeUtc", challenge.SubmissionTimeUtc);
        }
    }

    public Task<ChallengeSubmissionResponse> SubmitEntry(
        ScheduleEventId scheduleEventId, ResourceRef<ChallengeResource> challengeResource, ChallengeSubmissionRequest request) =>
        _api.SubmitEntry(scheduleEventId, challengeResource, request);

    public Task<ChallengeVoteOptionsResponse> VoteOptions(ScheduleEventId scheduleEventId, ResourceRef<ChallengeResource> challengeResource) =>
        _api.VoteOptions(scheduleEventId, challengeResource);

    public Task<ChallengeVoteResponse> Vote(ScheduleEventId? scheduleEventId, ResourceRef<ChallengeResource> challenge, ChallengeVoteRequest request) =>
        _api.Vote(scheduleEventId, challenge, request);

    public Task<ChallengePickEventResponse> PickEventToVote(ResourceRef<ChallengeResource>? previousChallenge) =>
        _api.PickEventToVote(previousChallenge);

    public void SetHideDebugChallenges(bool value) => _writer.SetHideDebugChallenges(value);

    private static IEnumerable<ChallengeData> ChallengesOf(ScheduleEventDto scheduleEvent)
    {
        foreach (var entry in scheduleEvent.Resources?.Resources ?? [])
        {
            if (entry is not BalancingScheduleResourceDto balancing || balancing.ResourceRef.ResolveNull() is not ChallengeResource resource) continue;
            // ChallengeDTOMapper.Map reads the first two phase starts by index. An event with
            // fewer would throw there and fail the whole refresh, so it is left out.
            if (scheduleEvent.Phases?.Phases is { Count: >= 2 }) yield return ChallengeDTOMapper.Map(resource, scheduleEvent);
            else _logger.Error("Skipping event {0} of challenge {1}: it has fewer than two phases", scheduleEvent.Id, resource.Name);
        }
    }

    /// <summary>
    /// Writes to the shared instance, so whoever holds this challenge sees the new phase. The early
    /// return keeps repeated calls from logging when nothing changed.
    /// </summary>
    private static void Advance(ChallengeData challenge, ChallengePhase phase, string timeName, DateTime time)
    {
        if (challenge.ChallengePhase == phase) return;
        _logger.Debug(
            "Advancing challenge phase of event {0} from {1} to {2} ({3} is {4})",
            challenge.ScheduleEventId, challenge.ChallengePhase, phase, timeName, time);
        challenge.ChallengePhase = phase;
    }

    /// <summary>
    /// Handles each part of the response on its own: a missing submission or message is logged and
    /// the rest still applied. The notification goes last, after all the parts have been passed on.
    /// </summary>
    private void ApplyRating(ChallengeRateResponse response)
    {
        // The submission comes first: whoever reacts to the new message reads its rating.
        if (response.Submission is { } submission) UpdateUserSubmission(submission);
        else _logger.Error("The response.Submission was null when receiving a response from the RateUserSubmission.");

        if (response.UpdatedInboxMessage is { } message) _inbox.CreateMessage(message);
        else _logger.Error("The updated inbox message was null when receiving a response from the RateUserSubmission.");

        if (response.UserUpdateDTO is { } user) _users.UpdateUserData(user);
        _publishRated();
    }

    /// <summary>
    /// Builds a challenge for each configured name that the balancing data knows. They are stored
    /// apart from the viewable ones, so UpdateChallengePhases does not advance them. In a release
    /// build, or without names, nothing is written.
    /// </summary>
    private void CreateDebugChallenges()
    {
        if (Environment.IsReleaseBuild || Environment.BuildInfo.DebugChallenges is not { Count: > 0 } names) return;
        var challenges = new List<ChallengeData>();
        foreach (var (index, name) in names.Index())
        {
            var resource = Balancing.GetAll<ChallengeResource>()
                .FirstOrDefault(candidate => string.Equals(candidate.Name, name, StringComparison.InvariantCultureIgnoreCase));
            if (resource is null)
            {
                _logger.Warn("Could not find override challenge '{0}' in balancing.", name);
                continue;
            }

            // Submission opened ten minutes ago, which matches the phase set here. The index
            // staggers the voting: it opens in 10 minutes for the first name and in 11 for the
            // second. A name that was not found still uses up its index.
            challenges.Add(new ChallengeData
            {
                ResourceRef = ResourceRef<ChallengeResource>.Of(resource),
                ScheduleEventId = new ScheduleEventId(-1),
                ChallengePhase = ChallengePhase.Submission,
                SubmissionTimeUtc = Time.UtcNow.AddMinutes(-10),
                VotingTimeUtc = Time.UtcNow.AddMinutes(index + 10),
                EndVotingTimeUtc = Time.UtcNow.AddHours(2),
            });
        }

        _writer.SetDebugChallenges(challenges);
    }
}
