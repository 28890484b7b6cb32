/*
 * Publishes a mod as its author, subscribes to it as another player and follows it to that
 * player's second device and back. The Example methods hold the guide's code, and the test calls
 * them in the order publish, subscribe, sync. GuideTests looks for the guide's snippets in the
 * embedded test sources, so a change to these methods has to be made in the guide too.
 */
namespace ZRQ.Tests;

/// <summary>Runs the mod examples of docs/publisher-sdk.md.</summary>
public sealed class GuideModsTests : ModTest
{
    [Fact]
    public async Task A_published_mod_reaches_a_subscribers_other_device_and_an_offline_change_comes_back()
    {
        await PublishExample(await Author(), NewFile("content.zip", "arches"));
        var first = await NewPlayer();
        await SubscribeExample(first);
        // After the restart the subscription can only come from what the platform has stored.
        RestartPlatform();

        var file = Assert.Single(await SyncExample(await Login("dev-2")));

        Assert.StartsWith(ModsPath(device: "dev-2"), file);
        Assert.Equal("arches", File.ReadAllText(file));
        // This context has not logged in, so the change stays on the device. The next SyncExample
        // there finds local changes and sends them Upstream; the first device has none, syncs by
        // Default and receives the disabled state.
        Succeeded(await Launch(device: "dev-2").Mods.Disable(42));
        Assert.Empty(await SyncExample(await Login("dev-2")));
        Assert.Empty(await SyncExample(first));
    }

    /// <summary>
    /// Returns the result with its own type, so that the examples can read members such as Mods
    /// straight from the checked call.
    /// </summary>
    private static T Check<T>(T result) where T : Result => Succeeded(result);

    private static async Task PublishExample(Context sdk, string contentFile)
    {
        var wip = Check(sdk.Mods.RegisterWIP("Stone bridges", "Three arched bridges"));
        File.Copy(contentFile, Path.Combine(wip.Path!, "bridges.zip"));
        // Only the file name is passed, so the content must already lie in the folder that
        // RegisterWIP returned.
        Check(sdk.Mods.UpdateWIP(wip.Guid!, contentFilename: "bridges.zip"));
        Check(await sdk.Mods.PublishWIP(wip.Guid!, recommendedGameVersion: "1.0", tags: ["Roads"]));
    }

    private static async Task SubscribeExample(Context sdk)
    {
        var found = Check(await sdk.Mods.Search("bridges")).Mods![0];
        Check(await sdk.Mods.Subscribe(found));
    }

    private static async Task<List<string>> SyncExample(Context sdk)
    {
        // Ask the player which side to keep: Upstream keeps the device's changes, Downstream the platform's state.
        var direction = sdk.Mods.HasLocalChanges() ? Mods.SyncDirection.Upstream : Mods.SyncDirection.Default;
        Check(await sdk.Mods.Sync(direction));

        // Loads what a game would load: subscribed mods enabled in loadout 0, by ascending
        // activation order. Single throws if a mod has no entry for that loadout.
        var files = Check(await sdk.Mods.List()).Mods
            .Where(mod => mod.LocalData?.LocalType == Mods.LocalType.Subscribed)
            .Select(mod => (Local: mod.LocalData!, Entry: mod.Loadouts!.Single(loadout => loadout.LoadoutId == 0)))
            .Where(mod => mod.Entry.ModIsEnabled).OrderBy(mod => mod.Entry.ActivationOrder)
            .Select(mod => Path.Combine(mod.Local.FolderAbsolutePath!, mod.Local.ContentFilename!));
        return [.. files];
    }
}
