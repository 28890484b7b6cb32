/*
 * Takes in a player's design for a run, and lists the designs already entered. ScorePicture checks
 * and scores the image first and hands its result to Submit, which checks the run and the
 * structures, settles inventory and experience, and stores the design. A second submission to the
 * same run replaces the first: the earlier structures are refunded and only the difference in
 * experience counts. Inventory changes are gathered in one object, which is saved when the
 * response is built.
 */
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Inventory;
using Korvex.LocalServices.Players;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Challenge;
using Paths = Vantor.Common.Routes.Challenge;

namespace Korvex.LocalServices.Challenges;

/// <summary>Accepts design submissions and lists the player's own.</summary>
internal sealed class SubmissionRoutes(PictureScale pictures) : IRoutes
{
    /// <summary>
    /// 8 * 1,048,576 = 8,388,608 bytes. The limit applies to the whole request body, so picture,
    /// client data and structure list share it.
    /// </summary>
    public const int MaxDesignBytes = 8 << 20;

    public IEnumerable<Route> Routes =>
    [
        Route.Prepared("PUT", Paths.SubmitEntry, ScorePicture, Submit) with { MaxBodyBytes = MaxDesignBytes },
        new("GET", Paths.UserSubmissions, ListOwn),
    ];

    private static object ListOwn(Call call) =>
        new ChallengePersonalListResponse { Entries = Design.All(call).ConvertAll(design => design.ToRecord(call.BaseAddress)) };

    private (ChallengeSubmissionRequest Request, double PictureScore) ScorePicture(Call call)
    {
        var request = call.Body<ChallengeSubmissionRequest>();
        // Measure throws for an invalid picture, so such a request never reaches Submit. The
        // challenge id comes from the route and is not yet compared with the run; Submit does that
        // when it looks up the run.
        return (request, pictures.ScoreOf(call.Id("challengeId"), Jpeg.Measure(request.Screenshot)));
    }

    private static object Submit(Call call, (ChallengeSubmissionRequest Request, double PictureScore) design)
    {
        var request = design.Request;
        var run = Run.Find(call.Database, call.Number("eventId"), call.Id("challengeId"));
        var now = call.Now.ToUnixTimeMilliseconds();
        // Designs are still accepted for the grace period after voting has begun, but not from the
        // run's end on, even if the voting phase is shorter than the grace period.
        if (now < run.Submission || now > run.Voting + SubmissionRules.GracePeriod.TotalMilliseconds || now >= run.End || run.IsArchived)
            throw KnownErrors.General.InvalidInput("The challenge is not accepting designs now");

        // Replacing it would refund its structures although its prize was paid. This needs a clock that was ahead and is set back.
        var earlier = Design.Find(call, run);
        if (earlier is { Message: not null }) throw KnownErrors.General.InvalidInput("The player already has the result of this run");

        var challenge = call.Balancing.Get<ChallengeResource>(run.Challenge);
        var structures = Count(call.Balancing, request.UsedStructures);
        // Developer mode skips the requirements only; structures, fee and experience are still
        // accounted for.
        if (!call.IsDeveloperMode) Requirements.Check(call.Balancing, challenge, structures);

        var change = call.ChangeInventory();
        var experience = ExperienceOf(call.Balancing, structures);
        // Experience is settled as new minus earlier: 140 after an earlier 100 gives 40, and 60
        // would give -40. Refund has to run before the new structures are charged and stored,
        // since it reads and deletes the rows of the earlier design.
        if (earlier is not null)
            experience -= ExperienceOf(call.Balancing, Refund(call, change, earlier));
        else
            ApplyEntryFeeAndReward(change, challenge);
        change.SettleExperience(experience);
        // With 3 of a structure refunded and 5 used now, the net change is -2.
        foreach (var (structure, count) in structures)
            change.Add(structure, -count);

        // The number of dictionary entries is the number of different structures. For example, 4
        // kinds, 15 structures and a picture score of 0.6 give 0.3 + 0.125 + 0.125 = 0.55.
        Store(call, run, request, Judge.QualityOf(structures.Count, structures.Values.Sum(count => (long)count), design.PictureScore));
        StoreStructures(call, run, structures);
        return new ChallengeSubmissionResponse
        {
            Submission = Design.Find(call, run)!.ToRecord(call.BaseAddress),
            InventoryUpdateDTO = change.Save(call.Session.InventorySeen),
            UserUpdateDTO = PlayerRecords.Read(call.Database, call.Balancing, call.PlayerId!),
        };
    }

    /// <summary>
    /// Runs for the first submission to a run only. A negative quantity charges the player, a
    /// positive one gives.
    /// </summary>
    private static void ApplyEntryFeeAndReward(InventoryChange change, ChallengeResource challenge)
    {
        change.Add(challenge.EntryCost.ResourceRef.Guid, -challenge.EntryCost.Quantity);
        change.Add([challenge.SubmissionReward]);
    }

    /// <summary>
    /// Adds up in long and caps the total at int.MaxValue, so that the cast cannot wrap a huge
    /// design round to a negative number.
    /// </summary>
    private static int ExperienceOf(BalancingVersion balancing, Dictionary<Guid, int> structures) => (int)Math.Min(
        structures.Sum(entry => (long)balancing.Get<StructureResource>(entry.Key).PlacementExperience * entry.Value), int.MaxValue);

    /// <summary>
    /// Undoes an earlier submission to the same run, which may be a retry after a lost response. Its structures are refunded before
    /// the new list is charged; entry fee and reward are not applied again.
    /// </summary>
    /// <returns>The earlier design's structures.</returns>
    private static Dictionary<Guid, int> Refund(Call call, InventoryChange change, Design design)
    {
        var structures = call.Database.Query(
            "SELECT structure, count FROM design_structures WHERE player = $1 AND run = $2",
            row => (Guid.Parse(row.GetString(0)), row.GetInt32(1)), call.Player, design.Run).ToDictionary();
        foreach (var (structure, count) in structures)
            change.Add(structure, count);
        call.Database.Execute("DELETE FROM design_structures WHERE player = $1 AND run = $2", call.Player, design.Run);
        // Store gives each submission a new picture id, so the old picture would otherwise remain
        // without a design that refers to it.
        call.Database.Execute("DELETE FROM pictures WHERE id = $1", design.Picture);
        return structures;
    }

    private static void Store(Call call, Run run, ChallengeSubmissionRequest request, double quality)
    {
        // A run that was rated while the clock was ahead must be rated again, or this design would get no stars.
        call.Database.Execute("UPDATE runs SET rated = 0 WHERE id = $1", run.Id);

        // The id is 32 hexadecimal digits without hyphens. It is new for each submission, so a
        // replaced picture also gets a different address.
        var picture = Guid.NewGuid().ToString("N");
        call.Database.Execute("INSERT INTO pictures (id, data) VALUES ($1, $2)", picture, request.Screenshot);
        // On a replacement the existing row is updated, so the design keeps its number and all
        // columns not named here.
        call.Database.Execute(
            """
            INSERT INTO designs (run, player, picture, client_data, quality, submitted) VALUES ($1, $2, $3, $4, $5, $6)
            ON CONFLICT (run, player) DO UPDATE SET picture = $3, client_data = $4, quality = $5, submitted = $6
            """,
            run.Id, call.Player, picture, request.ClientData, quality, call.Now);
    }

    /// <summary>
    /// Plain inserts suffice, because Refund has already deleted the rows of an earlier submission.
    /// These rows are what a later Refund gives back.
    /// </summary>
    private static void StoreStructures(Call call, Run run, Dictionary<Guid, int> structures)
    {
        foreach (var (structure, count) in structures)
        {
            call.Database.Execute(
                "INSERT INTO design_structures (player, run, structure, count) VALUES ($1, $2, $3, $4)", call.Player, run.Id, structure, count);
        }
    }

    /// <summary>
    /// Turns the submitted list into counts per structure; a missing list gives an empty result.
    /// </summary>
    private static Dictionary<Guid, int> Count(BalancingVersion balancing, List<ResourceQuantity>? structures)
    {
        var counts = new Dictionary<Guid, int>();
        foreach (var entry in structures ?? [])
        {
            // A quantity of zero must not count towards the design's variety.
            if (entry.Quantity == 0) continue;

            // Keyed by the id of the resource found, not by the id in the request. A structure
            // listed twice, say with 2 and 3, is rejected and not added up to 5.
            var id = balancing.Get<StructureResource>(entry.ResourceRef.Guid).Id.Guid;
            if (entry.Quantity < 0 || !counts.TryAdd(id, entry.Quantity))
                throw KnownErrors.General.InvalidInput("Each structure must be listed once, with a non-negative quantity");
        }

        return counts;
    }
}
