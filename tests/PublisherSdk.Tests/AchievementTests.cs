namespace ZRQ.Tests;

public sealed class AchievementTests : PlatformTest
{
    private const string GetMetadata = "GET achievements/metadata/vantor";
    private const string GetImages = "GET achievements/imagedata/vantor";
    private const string GetProgress = "GET achievements/userdata/vantor";

    [Fact]
    public async Task A_second_run_sends_the_stored_ETags_and_lists_the_cached_names_and_images()
    {
        await List(Launch());
        Assert.Equal([GetMetadata, GetImages], Requests);
        Assert.All(Peer.Requests, request => Assert.Equal("", request.Headers.GetValueOrDefault("If-None-Match", "")));
        RestartPlatform();
        var context = await NewPlayer();
        var responses = RecordResponses();

        var achievements = await List(context);

        Assert.Equal([$"{GetMetadata} 304", $"{GetImages} 304", $"{GetProgress} 404"], responses);
        Assert.DoesNotContain(Peer.Requests.Take(2), request => request.Headers.ContainsKey("Authorization"));
        Assert.Equal(["first-town", "roads"], achievements.Keys);
        var town = achievements["first-town"].Metadata;
        Assert.Equal(("First town", "Founder", "Build one"), (town.Name, town.Titles!["en"], town.Descriptions!["en"]));
        AssertHasImages(town);
        Assert.True(achievements["roads"] is { Metadata: { Hidden: true, ProgressMin: 1, ProgressMax: 10, AchievedImage: null }, Progress: null });
    }

    [Theory]
    [InlineData(false, 304)]
    [InlineData(true, 200)]
    public async Task New_metadata_keeps_unchanged_images(bool isImageFileLost, int imageStatus)
    {
        var context = Launch();
        await List(context);
        if (isImageFileLost) File.Delete(PathOf("dev-1/Tivane/vantor/achievements/imagedata"));
        var definitions = PathOf("content/balancing/Achievements.yaml");
        File.WriteAllText(definitions, File.ReadAllText(definitions).Replace("Founder", "Pioneer"));
        RestartPlatform();
        var responses = RecordResponses();

        var town = (await List(context))["first-town"].Metadata;

        Assert.Equal([$"{GetMetadata} 200", $"{GetImages} {imageStatus}"], responses);
        Assert.Equal("Pioneer", town.Titles!["en"]);
        AssertHasImages(town);
    }

    [Fact]
    public async Task Images_that_arrive_before_their_metadata_are_applied_later()
    {
        var context = Launch();
        Script(GetMetadata, 200, """{"result":"OK","achievements":{}}""");
        Assert.Empty(await List(context));
        var responses = RecordResponses();

        AssertHasImages((await List(context))["first-town"].Metadata);
        Assert.Equal([$"{GetMetadata} 200", $"{GetImages} 304"], responses);
    }

    [Fact]
    public async Task Only_a_failed_progress_request_leaves_the_listing_successful()
    {
        var context = await NewPlayer();
        foreach (var request in new[] { GetMetadata, GetImages })
        {
            ScriptOutage(request);
            AssertFails(Error.InternalError.DBError, await context.Achievements.List());
        }

        ScriptOutage(GetProgress);
        Assert.Equal(2, (await List(context)).Count);
        AssertFails(Error.NotFound.NoAchievement, await context.InternalContext.InternalAchievements.GetAllProgress(null));
    }

    [Fact]
    public async Task Progress_is_stored_per_player_and_an_unlock_is_permanent()
    {
        var ann = await NewPlayer();
        Succeeded(await ann.Achievements.Register("roads", new() { Value = 4 }));
        Assert.True((await List(ann))["roads"].Progress is { IsAchieved: false, Value: 4, AchievedDate: null, UpdatedDate: not null });

        Succeeded(await ann.Achievements.Register("roads", new() { IsAchieved = true, Value = 99 }));
        PassTime(TimeSpan.FromHours(1));
        Succeeded(await ann.Achievements.Register("roads", new()));
        Assert.Equal("""[{"id":"roads","isAchieved":false,"progress":0}]""", Peer.Requests.Last().Text);
        RestartPlatform();

        var progress = (await List(ann))["roads"].Progress!;
        Assert.Equal((true, 10), (progress.IsAchieved, progress.Value));
        Assert.True(progress.UpdatedDate - progress.AchievedDate >= TimeSpan.FromHours(1));
        Assert.DoesNotContain("Error parsing", LogText);
        Assert.Null((await List(await NewPlayer("bob", "dev-2")))["roads"].Progress);
    }

    [Fact]
    public async Task A_partial_registration_names_the_rejected_ids_and_stores_the_others()
    {
        var context = await NewPlayer();
        var unlocked = new Achievements.Progress { IsAchieved = true };

        var result = await context.Achievements.Register(new Dictionary<string, Achievements.Progress>
        {
            ["unknown"] = unlocked,
            ["first-town"] = unlocked,
            ["elsewhere"] = unlocked,
        });

        AssertFails(Error.InternalError.InternalError, result);
        Assert.Equal("The following achievements failed to register in the backend: unknown,elsewhere", result.Error!.Details);
        Assert.Equal(["first-town"], Query("SELECT id FROM publisher_achievements"));
    }

    [Fact]
    public async Task An_invalid_date_is_logged_and_the_entry_kept()
    {
        var context = await NewPlayer();
        Script(GetProgress, 200, """{"result":"OK","achievements":{"roads":{"isAchieved":true,"achieved":"soon"},"gone":{},"first-town":null}}""");

        var achievements = await List(context);

        Assert.Equal(["first-town", "roads"], achievements.Keys);
        Assert.True(achievements["roads"].Progress is { IsAchieved: true, AchievedDate: null, Value: 0 });
        Assert.Contains("Error parsing achievement.achieved", LogText);
    }

    private static async Task<Dictionary<string, Achievements.Result.Achievement>> List(Context context) =>
        Succeeded(await context.Achievements.List()).Achievements!;

    private static void AssertHasImages(Achievements.Metadata metadata)
    {
        Assert.Equal("gold"u8.ToArray(), metadata.AchievedImage);
        Assert.Equal("grey"u8.ToArray(), metadata.UnachievedImage);
    }
}
