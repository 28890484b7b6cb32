/*
 * Handles publishing, updating and removing mods for the account that owns them. Publish inserts
 * the mod row first and then, like PublishUpdate, goes through SetTexts, SetImages, AddVersion and
 * Dependencies.Replace. Files arrive beforehand as pending uploads; AttachUpload claims them by
 * name, and a version row refers to its content by the claimed row number. Several checks run
 * after writes, which is sound because a thrown PublisherException rolls the whole request back.
 */
using Korvex.LocalServices.Store;
using Newtonsoft.Json;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>Turns a player's uploads into a mod or a new version of it, and removes mods. Versions count from 1 and never change.</summary>
internal sealed class PublishingRoutes(ModsFile settings) : IPublisherFeature
{
    private const int MaxModsPerPlayer = 1000;
    private const int MaxScreenshots = 32;
    /// <summary>
    /// StoredBytes adds this to the changelog length of each version: one version without a
    /// changelog and one with 100 characters count as 64 + 164 = 228.
    /// </summary>
    private const int BytesPerVersion = 64;
    private const int MaxTags = 32;
    private const int MaxShortTextLength = 1000;
    private const int MaxLongTextLength = 10_000;

    public IEnumerable<PublisherRoute> Routes =>
    [
        new("POST", "mods/publish", Publish) { UsesQuota = true },
        new("POST", "mods/publishUpdate", PublishUpdate) { UsesQuota = true },
        new("POST", "mods/delete", Unpublish),
    ];

    /// <summary>
    /// No unique key of publisher_mods includes the account, so moving the rows cannot collide and
    /// a plain UPDATE is enough.
    /// </summary>
    public bool Merge(Connection database, long source, long target)
    {
        database.Execute("UPDATE publisher_mods SET account = $2 WHERE account = $1", source, target);
        return true;
    }

    /// <summary>Counts the changelogs, because a version without new files would otherwise cost nothing.</summary>
    public long StoredBytes(Connection database, long account) => database.QueryLong(
        "SELECT sum($2 + coalesce(length(changes), 0)) FROM publisher_mod_versions JOIN publisher_mods ON id = mod WHERE account = $1", account, BytesPerVersion);

    /// <summary>Frees the files. The mod stays on record for its subscribers, who keep their copies.</summary>
    private static object? Unpublish(PublisherCall call)
    {
        var mod = RequireOwn(call, call.Body());
        call.Database.Execute("UPDATE publisher_mods SET removed = 1 WHERE id = $1", mod.Id);
        // Matches attached files only, as pending uploads have a null mod. The version rows stay,
        // with their content set to null by the foreign key.
        call.Database.Execute("DELETE FROM publisher_mod_files WHERE mod = $1", mod.Id);
        return null;
    }

    /// <summary>
    /// Mod.Require also returns removed mods, so a repeated delete passes and changes nothing, and
    /// PublishUpdate has to test IsRemoved itself.
    /// </summary>
    private static Mod RequireOwn(PublisherCall call, JsonInput body) =>
        Mod.Require(call, ModInput.ModId(body)) is var mod && mod.Account == call.Account ? mod : throw ModFileRoutes.NotTheAuthor;

    /// <summary>Attaches the caller's pending upload to the mod, and returns its row number.</summary>
    private static long AttachUpload(PublisherCall call, int mod, string kind, string name) => call.Database.QueryLong(
        """
        UPDATE publisher_mod_files SET mod = $1, position = (SELECT count(*) + coalesce(max(position), 0) FROM publisher_mod_files WHERE mod = $1)
        WHERE mod IS NULL AND (account, namespace, mod_name) = (SELECT account, namespace, name FROM publisher_mods WHERE id = $1) AND kind = $2 AND name = $3
        RETURNING number
        """,
        mod, kind, name) is > 0 and var number
        ? number
        : throw PublisherException.InvalidInput("missing-parameter", $"The {kind} '{name}' has not been uploaded");

    /// <summary>
    /// The key of the added screenshots differs by route: screenshotNames when publishing,
    /// screenshotsToAdd when updating.
    /// </summary>
    private static void SetImages(PublisherCall call, int mod, JsonInput body, string addedKey)
    {
        if (body.OptionalText("thumbnail") is { } thumbnail)
        {
            // Must come before the attachment, or it would delete the new thumbnail too. The
            // pending upload is not hit, because its mod is still null.
            call.Database.Execute("DELETE FROM publisher_mod_files WHERE mod = $1 AND kind = $2", mod, ModFileRoutes.Thumbnail);
            AttachUpload(call, mod, ModFileRoutes.Thumbnail, thumbnail);
        }

        // Added names are deleted along with the removed ones, so a new upload replaces the
        // attached screenshot of the same name. A name in both lists ends up attached.
        var added = ModInput.Texts(body.Optional(addedKey), MaxScreenshots);
        foreach (var name in ModInput.Texts(body.Optional("screenshotsToRemove"), MaxScreenshots).Concat(added))
            call.Database.Execute("DELETE FROM publisher_mod_files WHERE mod = $1 AND kind = $2 AND name = $3", mod, ModFileRoutes.Screenshot, name);
        // AttachUpload sets each position to the count plus the highest position of the mod's
        // files: 0 for the first, then 1, then 3. The gaps are harmless; positions keep rising
        // even after deletions, so files stay in the order of attachment.
        foreach (var name in added) AttachUpload(call, mod, ModFileRoutes.Screenshot, name);

        // Counted after removals and additions, so a mod with 32 screenshots can swap five for
        // five others in one request.
        if (call.Database.QueryLong("SELECT count(*) FROM publisher_mod_files WHERE mod = $1 AND kind = $2", mod, ModFileRoutes.Screenshot) > MaxScreenshots)
            throw PublisherException.InvalidInput("invalid-length", $"A mod has at most {MaxScreenshots} screenshots");
    }

    /// <summary>
    /// Copies the size from the file row, so that it survives the file's deletion. If no file row
    /// has the given number, the SELECT is empty and no version is added.
    /// </summary>
    private static void AddVersion(PublisherCall call, int mod, int version, long content, string? changes) => call.Database.Execute(
        "INSERT INTO publisher_mod_versions (mod, version, created, changes, content, size) SELECT $1, $2, $3, $4, number, size FROM publisher_mod_files WHERE number = $5",
        mod, version, call.Now, changes, content);

    private object Publish(PublisherCall call)
    {
        var body = call.Body();
        var database = call.Database;
        call.Session.RequireNamespace(body.Text("gameName"));
        var name = body.Text("modName");
        var author = ModFileRoutes.RequireAuthor(call, name);
        // Removed mods count as well, since their rows stay.
        if (database.QueryLong("SELECT count(*) FROM publisher_mods WHERE account = $1", call.Account) >= MaxModsPerPlayer)
            throw PublisherException.InvalidInput("invalid-length", "The player has too many mods");

        // The row must exist before any file is attached, because AttachUpload compares the
        // upload's account, namespace and mod name with it.
        var mod = (int)database.QueryLong(
            "INSERT INTO publisher_mods (account, namespace, name, display_name, author, os, created, updated) VALUES ($1, $2, $3, $4, $5, $6, $7, $7) RETURNING id",
            call.Account, call.Session.Namespace, name, body.Text("displayName"), author, body.Text("os"), call.Now);
        SetTexts(call, mod, body);
        SetImages(call, mod, body, "screenshotNames");
        AddVersion(call, mod, 1, AttachUpload(call, mod, ModFileRoutes.Content, body.Text("contentFileName")), null);
        Dependencies.Replace(database, mod, body.Optional("dependencies"), id => Mod.RequirePublished(call, ModInput.Number(id, "value")).Id);
        return new { modId = mod };
    }

    private object PublishUpdate(PublisherCall call)
    {
        var body = call.Body();
        var mod = RequireOwn(call, body);
        if (mod.IsRemoved) throw new PublisherException(409, "invalid-state", "mod-disabled", "The mod has been removed");

        SetTexts(call, mod.Id, body);
        SetImages(call, mod.Id, body, "screenshotsToAdd");
        // Without a new file, the new version shares the file row of the current one.
        var content = body.OptionalText("contentFileName") is { } name
            ? AttachUpload(call, mod.Id, ModFileRoutes.Content, name)
            : call.Database.QueryLong("SELECT content FROM publisher_mod_versions WHERE mod = $1 AND version = $2", mod.Id, mod.Version);
        // With mod.Version at 3, this writes version 4 and the response reports 4. The primary key
        // on mod and version rejects a second row with that number.
        AddVersion(call, mod.Id, mod.Version + 1, content, body.OptionalText("changelogEntry", MaxLongTextLength));
        // Dependencies are display names here, whereas Publish takes mod ids.
        Dependencies.Replace(call.Database, mod.Id, body.Optional("dependencies"), required => Dependencies.FindByDisplayName(call.Database, mod, required));
        return new { modVersion = mod.Version + 1, state = mod.State };
    }

    /// <summary>Omitted members keep their stored values.</summary>
    private void SetTexts(PublisherCall call, int mod, JsonInput body)
    {
        // Null means that the tags were omitted and stay; an empty array is stored as '[]' and
        // clears them.
        var tags = body.Optional("tags") is { } given ? ModInput.Texts(given, MaxTags) : null;
        if (settings.Find(call.Session.Namespace) is { } game && tags?.Except(game.Tags).FirstOrDefault() is { } unknown)
            throw PublisherException.InvalidInput("invalid-format", $"'{unknown}' is not one of the game's tags");

        // A null parameter makes coalesce fall back to the stored column. For os, nullif makes an
        // empty string count as omitted too. The updated time advances even if nothing else was
        // sent.
        call.Database.Execute(
            """
            UPDATE publisher_mods SET updated = $2, os = coalesce(nullif($3, ''), os), game_version = coalesce($4, game_version),
                short_description = coalesce($5, short_description), long_description = coalesce($6, long_description),
                tags = coalesce($7, tags), background = coalesce($8, background), forum_link = coalesce($9, forum_link)
            WHERE id = $1
            """,
            mod, call.Now, body.OptionalText("os"), body.OptionalText("recommendedGameVersion"), body.OptionalText("shortDescription", MaxShortTextLength),
            body.OptionalText("longDescription", MaxLongTextLength), tags is null ? null : JsonConvert.SerializeObject(tags.Distinct()),
            body.OptionalText("backgroundColor"), body.OptionalText("forumLink", MaxShortTextLength));
    }
}
