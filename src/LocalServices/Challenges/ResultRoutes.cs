/*
 * Handles what a player can do once voting is over: see the best designs, request the rating of
 * the own design, and claim its rewards. The rating itself is computed by Judge; here it is only
 * read. Rate must come before Claim, because it creates the inbox message from which the rewards
 * are claimed. The message id stored with the design marks that this has happened.
 */
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Inbox;
using Korvex.LocalServices.Players;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.InboxMessage;
using Vantor.Common.Challenge.Model;
using Paths = Vantor.Common.Routes.Challenge;

namespace Korvex.LocalServices.Challenges;

/// <summary>Routes for finished runs: a design's rating, its rewards, and the top designs.</summary>
internal sealed class ResultRoutes : IRoutes
{
    public IEnumerable<Route> Routes =>
    [
        new("GET", Paths.TopSubmissions, ListTop),
        new("POST", Paths.Rate, Rate) { Writes = true },
        new("POST", Paths.Claim, Claim) { Writes = true },
    ];

    private static object ListTop(Call call)
    {
        // The lookup throws if the run does not belong to the challenge in the route. Before the
        // run's end the list is empty instead of an error.
        var run = Run.Find(call.Database, call.Number("eventId"), call.Id("challengeId"));
        return new ChallengeListResponse
        {
            Entries = call.Now.ToUnixTimeMilliseconds() < run.End ? [] : OthersDesigns.BestOf(call, run, call.Balancing.Challenges.TopSize),
        };
    }

    /// <summary>Returns the rating. The first call also creates the inbox message with the rewards.</summary>
    private static object Rate(Call call)
    {
        var design = Design.Find(call);
        if (call.Now.ToUnixTimeMilliseconds() < Run.Find(call.Database, design.Run).End)
            throw KnownErrors.General.InvalidInput("Voting has not ended yet");

        // A repeated request skips this block and returns the existing message, so the rewards are
        // granted by one message only.
        if (design.Message is null)
        {
            var message = Messages.Create(
                call, new ChallengeInboxMessageContent { EventId = design.Run, ChallengeId = design.Challenge.ToString() }, RewardsOf(call, design));
            // ToRecord reports a rating of 0 while the state is Submitted, so the copy needs the
            // new state before the response is built. Once the message id is stored, Judge no
            // longer changes this design's rating and Submit refuses a replacement.
            design = design with { State = SubmissionState.Rated, Message = message.MessageId };
            call.Database.Execute(
                "UPDATE designs SET state = $2, message = $3 WHERE number = $1", design.Number, (int)design.State, design.Message);
        }

        return new ChallengeRateResponse
        {
            Submission = design.ToRecord(call.BaseAddress),
            Summary = new ChallengeRatingSummary { FinalRating = design.Rating },
            UserUpdateDTO = PlayerRecords.Read(call.Database, call.Balancing, call.PlayerId!),
            UpdatedInboxMessage = Messages.Find(call, design.Message!),
        };
    }

    private static object Claim(Call call)
    {
        var design = Design.Find(call);
        if (design.Message is null) throw KnownErrors.General.InvalidInput("The design has no rating yet");

        var change = call.ChangeInventory();
        Rewards.Claim(call, change, Messages.Find(call, design.Message));
        // Read again, so that the response reflects the row as it is after the claim.
        return new ChallengeClaimResponse
        {
            Submission = Design.Find(call).ToRecord(call.BaseAddress),
            InventoryUpdateDTO = change.Save(call.Session.InventorySeen),
        };
    }

    /// <summary>
    /// Every reward whose threshold is reached is included, not just the highest. Thresholds are
    /// compared with the rounded rating: 347 becomes 3.47, then 35 tenths, then 350, and so reaches
    /// a threshold of 350. A challenge that is no longer in the balancing gives an empty list.
    /// </summary>
    private static List<ResourceQuantity> RewardsOf(Call call, Design design) =>
        [.. (call.Balancing.Find<ChallengeResource>(design.Challenge)?.ChallengeRewards ?? [])
            .Where(entry => entry.RatingRequirement <= ShownRating(design.Rating) && entry.Reward is not null)
            .Select(entry => entry.Reward!)];

    /// <summary>Rounds to a tenth of a star exactly as the client does, or a design shown with 3.5 stars could miss the prize for 3.5.</summary>
    private static int ShownRating(int rating) => 10 * (int)Math.Round(10.0 * (rating / 100f));
}
