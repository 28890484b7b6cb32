/*
 * Loads text assets and scenes by key through the provider and checks its bookkeeping: what is
 * cached, how many releases a key takes and which scene an unload affects. The test host is opened
 * on a temporary content folder, and pending loads finish as the test lets it run. Assets are
 * found by name or, for lists, by a label.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Assets;

public sealed class AddressableAssetsProviderTests : IDisposable
{
    /// <summary>
    /// The label Letters is given to the List folder, so loading that key yields both A and B.
    /// </summary>
    private readonly ContentFolder _content = new(
        ("First.scene", "objects: []"), ("Isle.scene", "objects: []"),
        ("Note.txt", "hello"), ("List/assets.yaml", "labels: [Letters]"), ("List/A.txt", "a"), ("List/B.txt", "b"));

    private readonly AddressableAssetsProvider _assets = new();
    private readonly TestHost _test;

    public AddressableAssetsProviderTests() => _test = _content.Open();

    /// <summary>
    /// The host goes first, because it was opened on the folder.
    /// </summary>
    public void Dispose()
    {
        _test.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void Loaded_assets_can_be_read_and_released_by_key()
    {
        Assert.Null(_assets.GetFromCache<TextAsset>("Note"));
        var loading = _assets.LoadAssetAsync<TextAsset>("Note");
        var letters = _assets.LoadAssetsAsync<TextAsset>("Letters");
        _test.RunUntil(() => loading.IsCompleted && letters.IsCompleted);

        Assert.Equal("hello", _assets.GetFromCache<TextAsset>("Note")!.Text);
        Assert.Equal(["a", "b"], _assets.GetListFromCache<TextAsset>("Letters")!.Select(static t => t.Text));
        TextAsset? again = null;
        // The callback has to run during the call, as no frame passes before the check. This load
        // also counts as a second hold on the key.
        _assets.LoadAsset<TextAsset>("Note", asset => again = asset);
        Assert.Same(_assets.GetFromCache<TextAsset>("Note"), again);

        // Two loads of Note allow two silent releases, and the third is the one reported.
        _assets.Release("Note");
        _assets.Release("Note");
        Assert.Empty(_test.Log.Lines);
        _assets.Release("Note");
        Assert.EndsWith("Key Note was not present in the async operation handle dictionary!", _test.Log.Lines.Single().Text);
    }

    [Fact]
    public void Loading_an_asset_again_keeps_no_further_handle()
    {
        // Both keys are loaded before memory is measured, so the first real loads are not part of
        // the difference.
        _test.Await(_assets.LoadAssetAsync<TextAsset>("Note"));
        _test.Await(_assets.LoadAssetsAsync<TextAsset>("Letters"));
        var before = GC.GetTotalMemory(forceFullCollection: true);

        for (var i = 0; i < 50_000; i++)
        {
            _assets.PreLoad<TextAsset>("Note", null);
            _assets.PreLoadAssets<TextAsset>("Letters", null);
        }

        // A handle takes about 100 bytes.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 3_000_000);
    }

    [Fact]
    public void A_scene_replaced_by_a_single_mode_load_is_not_mistaken_for_its_successor()
    {
        _test.Await(_assets.LoadSceneAsync("Isle", SceneMode.Additive, true));
        // Single mode replaces the loaded Isle without an unload through its key. If the provider
        // kept its record of that scene, the unload below could pick it and leave the new Isle
        // loaded.
        _test.Await(_assets.LoadSceneAsync("First", SceneMode.Single, true));
        var second = _test.Await(_assets.LoadSceneAsync("Isle", SceneMode.Additive, true))!;

        _test.Await(_assets.UnloadSceneAsync("Isle"));

        Assert.False(second.IsLoaded);
    }

    [Fact]
    public void An_unknown_key_returns_null()
    {
        var calls = new List<string>();
        // Preloading calls back even though nothing was found, so its callback says nothing about
        // success.
        _assets.PreLoad<TextAsset>("Lost", () => calls.Add("preloaded"));
        _assets.LoadAssets<TextAsset>("Lost", list => calls.Add(list is null ? "none" : "some"));
        _assets.LoadScene("Lost", scene => calls.Add(scene is null ? "no scene" : "scene"), SceneMode.Additive, true);
        _test.Run(2);
        Assert.Equal(["preloaded", "none", "no scene"], calls);
    }

    [Fact]
    public void Two_scenes_with_one_key_unload_separately()
    {
        // A set, so that the same scene handed to both callbacks would count once.
        var loaded = new HashSet<Scene?>();
        _assets.LoadScene("Isle", scene => loaded.Add(scene), SceneMode.Additive, true);
        _assets.LoadScene("Isle", scene => loaded.Add(scene), SceneMode.Additive, true);
        _test.Run(2);
        Assert.Equal(2, loaded.Count);

        // Each unload takes one of the two scenes, whether it is awaited or reports by callback,
        // and afterwards none with that name remains.
        var goes = _assets.UnloadSceneAsync("Isle");
        var told = false;
        _assets.UnloadScene("Isle", () => told = true);
        _test.Run(2);
        Assert.True(goes.IsCompletedSuccessfully && told);
        Assert.Null(Engine.Scenes.ByName("Isle"));
    }
}
