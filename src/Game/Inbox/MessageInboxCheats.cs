/*
 * Creates fake challenge results on the backend, each made of an inbox message and a submission.
 * UseTransport has to supply the transport before a result is requested. Each request then starts
 * the next from its callback: the event list yields a run of the challenge, CreateResult creates
 * the message, and after that the submission is stored and the completion callback runs. Both
 * console commands use that callback to restart the game.
 */
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.InboxMessage;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Scheduling.Extensions;
using Nimbral.Common.Scheduling.Model;
using Vantor.ClientAPI.Challenge;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Cheat;
using Vantor.Common.Challenge.InboxMessage;
using Vantor.Common.Challenge.Model;
using GameArea = Korvex.Quendel.DevCon.GameArea;

namespace Korvex.Vantor.Meta.MessageInbox;

/// <summary>
/// Console commands that store fake results for the logged-in player. The backend accepts these requests only in developer mode.
/// </summary>
public static class MessageInboxCheats
{
    /// <summary>
    /// Size of the random screenshot: 200 times 1,024 bytes.
    /// </summary>
    private const int ScreenshotBytes = 204_800;

    /// <summary>
    /// Starts as null, and requesting a result throws until UseTransport has set it.
    /// </summary>
    private static readonly HostValue<IRestServiceAsync?> _transport = new(static () => null);

    [CheatCommand(
        "CreateChallengeResultMessages",
        "Creates as fake challenge result messages for every type of challenge in the ChallengeConfigList",
        CheatCategories.MESSAGE_INBOX,
        GameArea.Meta)]
    public static void CreateChallengeMessages()
    {
        var challenges = Balancing.GetAll<ChallengeResource>();
        // Numbering goes on from the count of messages in the inbox: with 3 messages, the first
        // fake one gets the id fakeMessageLatest4.
        var index = DataReaders.Cache.Require<MessageInboxDataReader>().GetMessageCount();
        var completed = 0;
        // The requests overlap and may finish in any order, so completions are counted instead of
        // waiting for the last challenge. With 5 challenges the fifth callback restarts the game.
        // If one request fails, the count stops at 4 and no restart follows; without challenges
        // nothing happens at all.
        foreach (var challenge in challenges)
            CreateBackendChallengeResultInboxMessage(challenge, ++index, () =>
            {
                if (++completed == challenges.Count) VantorBootstrapRunner.Restart();
            });
    }

    /// <summary>The form that can be typed: it takes the challenge by name and restarts the game afterwards.</summary>
    [CheatCommand(
        "CreateBackendChallengeResultInboxMessage",
        "Creates an inbox message on the backend that is saved to the database",
        CheatCategories.MESSAGE_INBOX,
        GameArea.Meta)]
    public static (bool, string) CreateBackendChallengeResultInboxMessage(string challengeName, int messageIndex)
    {
        // The name has to match exactly, including its case; the first match is taken.
        if (Balancing.GetAll<ChallengeResource>().FirstOrDefault(candidate => candidate.Name == challengeName) is not { } challenge)
            return (false, $"There is no challenge '{challengeName}'.");
        CreateBackendChallengeResultInboxMessage(challenge, messageIndex, VantorBootstrapRunner.Restart);
        // True means only that the requests were started. Their failures appear later in the log.
        return (true, $"Requested a result for {challengeName}.");
    }

    /// <summary>The callback also runs for a challenge that is not scheduled, but not after a failed request.</summary>
    public static void CreateBackendChallengeResultInboxMessage(ChallengeResource challenge, int messageIndex, Action onCompleted)
    {
        // Thrown before a request is sent, so the caller gets it directly and not through the log.
        var transport = _transport.Value ?? throw new InvalidOperationException("The inbox commands are not available in this build.");
        TaskRunner.Start(
            new SchedulingApiAsync(transport).ListEvents(),
            response =>
            {
                // Picks the last event in the list that is not archived and contains the
                // challenge. A missing list and a list without a match both give null.
                var run = response.Events?.FindLast(candidate => !candidate.Archived && candidate.Resources?.HasBalancingResource(challenge.Id) == true);
                // A challenge without a run still counts as completed; otherwise
                // CreateChallengeMessages would never reach its total.
                if (run is null) onCompleted();
                else CreateResult(transport, challenge, ScheduleEventId.Of(run), messageIndex, onCompleted);
            },
            LogFailure("InboxMessageUpdate schedulingApiAsync"));
    }

    internal static void UseTransport(IRestServiceAsync transport) => _transport.Value = transport;

    private static void CreateResult(IRestServiceAsync transport, ChallengeResource challenge, ScheduleEventId run, int index, Action onCompleted)
    {
        var userId = DataReaders.Cache.Require<UserDataReader>().GetLoggedInUserId() ?? "";
        var reference = ResourceRef<ChallengeResource>.Of(challenge);
        // The message carries the same challenge reference and run id as the submission below,
        // because the inbox row finds the player's submission through the event id of its message.
        var message = new InboxMessageDto
        {
            UserId = userId,
            MessageId = $"fakeMessageLatest{index}",
            Content = new ChallengeInboxMessageContent { ChallengeId = reference.ToString(), EventId = run.Id },
            Rewards = [.. (challenge.ChallengeRewards ?? []).Select(entry => entry.Reward).OfType<ResourceQuantity>()],
        };
        TaskRunner.Start(
            new InboxMessageApiAsync(transport).Create(message),
            update =>
            {
                // Sent only once the message exists. The completion callback waits for this
                // request, whereas the log line below is written as soon as it has started.
                Task submission = new ChallengeApiAsync(transport).DebugPutEntry(run, reference, userId, FakeSubmission());
                TaskRunner.Start(submission, onCompleted, LogFailure("ChallengeDebugPutSubmissionRequest"));
                EngineLog.Info($"Created backend challenge results: {update.UpdatedInboxMessage?.MessageId}");
            },
            LogFailure("InboxMessageUpdate"));
    }

    /// <summary>
    /// The numbers agree with each other: 54 votes for and 10 against make the 64 times seen, and
    /// the user rating rises by 10 from 400 to 410. FinalRating is random from 350 to 499, since
    /// the upper bound of Next is excluded.
    /// </summary>
    private static ChallengeDebugPutSubmissionRequest FakeSubmission()
    {
        var screenshot = new byte[ScreenshotBytes];
        // Random noise, not an encoded image; it only gives the request a payload of a fixed size.
        Random.Shared.NextBytes(screenshot);
        return new ChallengeDebugPutSubmissionRequest
        {
            UserName = "DebugUsername",
            UserRating = 400,
            UserRatingAfter = 410,
            UserLevel = 5,
            Screenshot = screenshot,
            TimesSeen = 64,
            LastTimeSeen = 0,
            VotesFor = 54,
            VotesAgainst = 10,
            Hidden = false,
            FinalRating = Random.Shared.Next(350, 500),
            State = SubmissionState.Rated,
        };
    }

    /// <summary>
    /// Returns a handler for one request, so that the log tells which step of the chain failed.
    /// </summary>
    private static Action<Exception> LogFailure(string request) => failure => EngineLog.Error($"{request} Exception: {failure.ToShortText()}");
}
