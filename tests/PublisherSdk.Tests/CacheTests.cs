namespace ZRQ.Tests;

public sealed class CacheTests : SdkTest
{
    [Theory]
    [InlineData("AutoLoginAccepted", ThirdParty.AutoLoginPromptState.AutoLoginAccepted, "AutoLoginAccepted")]
    [InlineData("autologinaccepted", ThirdParty.AutoLoginPromptState.PromptNotShown, "AutoLoginPromptNotShown")]
    public void The_prompt_state_is_stored_by_its_exact_name(string stored, ThirdParty.AutoLoginPromptState state, string saved)
    {
        Create().FileIO.Write(FileIO.FilePath.PlayerData, $$"""{"ThirdPartyAutoLoginPromptState":"{{stored}}"}""");

        var player = Create().Cache.Player;
        player.SaveCacheToDisk();

        Assert.Equal(state, player.ThirdPartyAutoLoginPromptState);
        Assert.Equal($$"""{"ThirdPartyAutoLoginPromptState":"{{saved}}"}""", File.ReadAllText(PathOf("Tivane/vantor/playerData")));
    }

    [Fact]
    public void Two_contexts_do_not_overwrite_each_others_viewed_documents()
    {
        var (first, second) = (Create(contextId: "1").Cache.Machine, Create(contextId: "2").Cache.Machine);

        first.AddViewedDocument("A");
        first.SaveCacheToDisk();
        second.AddViewedDocument("B");
        second.SaveCacheToDisk();

        Assert.Equal("""{"Documents":["A","B"]}""", File.ReadAllText(PathOf("Tivane/vantor/legal")));
    }

    [Fact]
    public void The_mods_file_exists_only_while_there_are_local_changes()
    {
        var mods = Create().Cache.Mods;
        mods.SetHasLocalChanges(true);
        mods.SaveCacheToDisk();
        Assert.True(Create().Cache.Mods.HasLocalChanges);

        mods.SetHasLocalChanges(false);

        Assert.True(mods.SaveCacheToDisk().Success);
        Assert.False(File.Exists(PathOf("Tivane/vantor/modsData")));
    }

    [Fact]
    public void Achievements_survive_a_restart_and_invalid_image_lines_are_skipped()
    {
        var saved = Create().Cache.Achievements;
        saved.SetMetadataEtag("m1");
        saved.SetMetadataEtag("  ");
        saved.SetImageDataEtag("i1");
        saved.SetImageDataEtag(null);
        saved.SetAllMetadata(new() { ["a"] = new() { Name = "First", Hidden = true, ProgressMax = 5, Titles = new() { ["en"] = "One" }, AchievedImage = [9] } });
        saved.SaveMetadataToDisk();
        saved.SaveImagedataToDisk("a\t0\tAQ==\nunknown\t0\tAg==\na\tyes\tAw==\na\t0\t!!\na\t1\n");

        var loaded = Create().Cache.Achievements;

        var path = PathOf("Tivane/vantor/achievements/metadata");
        Assert.Equal(
            """{"Etag":"m1","Achievements":{"a":{"Hidden":true,"Name":"First","ProgressMax":5,"ProgressMin":0,"Titles":{"en":"One"}}}}""",
            File.ReadAllText(path));
        var metadata = Assert.Single(loaded.AllMetadata!).Value;
        Assert.Equal(("m1", "i1"), (loaded.MetadataEtag, loaded.ImagedataEtag));
        Assert.Equal(("First", true, 0, 5, "One"), (metadata.Name, metadata.Hidden, metadata.ProgressMin, metadata.ProgressMax, metadata.Titles!["en"]));
        Assert.Equal([1], metadata.UnachievedImage);
        Assert.Equal([3], metadata.AchievedImage);

        loaded.SetAllMetadata(null);
        loaded.SaveMetadataToDisk();
        Assert.False(File.Exists(path));
    }
}
