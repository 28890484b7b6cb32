/*
 * Publishes the achievement definitions and images of a game and records what each account has
 * reached. Definitions come from the list given to the constructor and are grouped by namespace
 * once; progress lives in publisher_achievements, with one upsert for client reports and another
 * for account merges. Both upserts treat a null achieved column as locked and keep an unlock time
 * once it is set. Metadata and images carry an ETag computed from their content.
 */
using System.Security.Cryptography;
using System.Text;
using Korvex.LocalServices.Store;
using Newtonsoft.Json;

namespace Korvex.LocalServices.Publisher.Achievements;

/// <summary>Serves the achievements and stores each player's progress. An unlocked achievement stays unlocked.</summary>
internal sealed class AchievementRoutes(IReadOnlyList<Achievement> achievements) : IPublisherFeature
{
    /// <summary>
    /// A lookup yields an empty sequence for an unknown namespace, so the anonymous routes answer
    /// with empty content instead of failing.
    /// </summary>
    private readonly ILookup<string, Achievement> _byNamespace = achievements.ToLookup(static achievement => achievement.Namespace);

    public IEnumerable<PublisherRoute> Routes =>
    [
        new("GET", "achievements/metadata/{namespace}", GetMetadata) { AllowAnonymous = true },
        new("GET", "achievements/imagedata/{namespace}", GetImages) { AllowAnonymous = true },
        new("GET", "achievements/userdata/{namespace}", GetProgress),
        new("PUT", "achievements/userdata/{namespace}", Register),
    ];

    /// <summary>Keeps the higher progress and the earlier unlock.</summary>
    public bool Merge(Connection database, long source, long target)
    {
        // SQLite's two-argument min returns NULL if either side is NULL, hence the fallbacks:
        // unlock times 100 and 200 give 100, while NULL and 200 give NULL, NULL and then 200. The
        // rows of the source are copied, not removed.
        database.Execute(
            """
            INSERT INTO publisher_achievements (account, namespace, id, progress, achieved, updated)
            SELECT $2, namespace, id, progress, achieved, updated FROM publisher_achievements WHERE account = $1
            ON CONFLICT DO UPDATE SET progress = max(progress, excluded.progress), updated = max(updated, excluded.updated),
                achieved = coalesce(min(achieved, excluded.achieved), achieved, excluded.achieved)
            """,
            source, target);
        return true;
    }

    private static object GetProgress(PublisherCall call)
    {
        // A null achieved column is what marks an achievement as locked; isAchieved is not stored
        // separately.
        var rows = call.Database.Query(
            "SELECT id, achieved, updated, progress FROM publisher_achievements WHERE account = $1 AND namespace = $2",
            static row => KeyValuePair.Create(row.GetString(0), new
            {
                isAchieved = !row.IsDBNull(1),
                achieved = row[1] is long time ? PublisherResponse.Timestamp(time) : null,
                updated = PublisherResponse.Timestamp(row.GetInt64(2)),
                progress = row.GetInt32(3),
            }),
            call.Account, call.RequireNamespace());
        return rows.Count > 0 ? new { achievements = rows.ToDictionary() } : throw PublisherException.NotFound("no-resource", "No progress is registered");
    }

    /// <summary>Derived from the content, so that it survives a restart of the platform.</summary>
    private static string ETagOf(string content) => $"\"{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(content)), 0, 16)}\"";

    private PublisherResponse GetMetadata(PublisherCall call)
    {
        // ToDictionary throws on a repeated key, so this depends on ids being unique within a
        // namespace, which AchievementsFile.Read enforces.
        var metadata = _byNamespace[call.Values["namespace"]].ToDictionary(static achievement => achievement.Id, static achievement => new
        {
            descriptions = achievement.Descriptions,
            hidden = achievement.Hidden,
            name = achievement.Name,
            progress_max = achievement.ProgressMax,
            progress_min = achievement.ProgressMin,
            titles = achievement.Titles,
        });
        return call.IfModified(ETagOf(JsonConvert.SerializeObject(metadata)), () => PublisherResponse.Ok(new { achievements = metadata }));
    }

    private PublisherResponse GetImages(PublisherCall call)
    {
        // Each image becomes one line of id, flag and Base64 data, separated by tabs, with flag 0
        // for the locked and 1 for the unlocked picture. An achievement with only an unlocked
        // image yields a single line with flag 1. Ids without white space keep the columns
        // unambiguous. The files are read again on each request, since the ETag is computed from
        // the full text.
        var lines = string.Concat(_byNamespace[call.Values["namespace"]].Select(static achievement =>
            Line(achievement.Id, "0", achievement.UnachievedImage) + Line(achievement.Id, "1", achievement.AchievedImage)));
        return call.IfModified(ETagOf(lines), () => PublisherResponse.Text(lines));

        static string Line(string id, string flag, string? image) => image is null ? "" : $"{id}\t{flag}\t{Convert.ToBase64String(File.ReadAllBytes(image))}\n";
    }

    /// <summary>
    /// Stores the valid entries and returns a result for each. Progress is clamped, because a client sends 0 when it has none.
    /// </summary>
    private object Register(PublisherCall call)
    {
        var gameNamespace = call.RequireNamespace();
        var data = new Dictionary<string, string>();
        foreach (var entry in call.Body().Items)
        {
            // A missing or wrongly typed member throws and rejects the request, whereas an unknown
            // id only gets a message in the result.
            var id = entry.Text("id");
            var isAchieved = entry["isAchieved"].AsBool();
            var progress = entry["progress"].AsInt();
            var achievement = _byNamespace[gameNamespace].FirstOrDefault(known => known.Id == id);
            // The indexer lets an id occur twice in one request; both entries are stored in turn,
            // and the result holds one line for it.
            data[id] = achievement is null ? "No such achievement" : "OK";
            if (achievement is null) continue;

            // Unqualified columns in the update are the values before it. While locked, progress
            // follows the client and may fall: 40 stored and 25 sent gives 25. Once unlocked, or
            // when this entry unlocks it, the higher value stays: 100 stored and 0 sent gives 100.
            // The first unlock time is kept even if a later entry says the achievement is locked.
            // Math.Clamp throws if the minimum exceeds the maximum, which the file check rules
            // out.
            call.Database.Execute(
                """
                INSERT INTO publisher_achievements (account, namespace, id, progress, achieved, updated) VALUES ($1, $2, $3, $4, $5, $6)
                ON CONFLICT DO UPDATE SET achieved = coalesce(achieved, $5), updated = $6,
                    progress = iif(coalesce(achieved, $5) IS NULL, $4, max(progress, $4))
                """,
                call.Account, gameNamespace, id, Math.Clamp(progress, achievement.ProgressMin, achievement.ProgressMax), isAchieved ? call.Now : null, call.Now);
        }

        return new { data };
    }
}
