/*
 * Checks BatchedAssetLoader and the refusal of scene loads without a key, against a temporary
 * content folder. The constructor writes 45 small text files, opens a host on a catalogue of that
 * folder and binds the providers for updates and addressable assets. Loading then advances as the
 * tests run the host, and the results arrive through a callback.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.Tests.System;

public sealed class AssetLoadingTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly TemporaryFolder _folder = new();
    private readonly TestHost _test;

    public AssetLoadingTests()
    {
        // The project file and the texts must exist before the host is built, since the catalogue
        // is read from the folder at that point.
        File.WriteAllText(_folder.File("project.yaml"), "scenes: []");
        for (var i = 0; i < 45; i++) File.WriteAllText(_folder.File($"text{i:00}.txt"), $"{i}");
        _test = new TestHost(change: services => services with { Catalogue = ContentCatalogue.Read(_folder.Path) });
        QuendelContainer.Bind<IUpdateProvider>(EngineUpdateProvider.Instance);
        QuendelContainer.Bind<IAddressableAssetsProvider>(new AddressableAssetsProvider());
    }

    public void Dispose()
    {
        // The host goes first because its catalogue refers to the folder, and the log goes last so
        // that it outlives both.
        _test.Dispose();
        _folder.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void A_long_list_arrives_in_batches_over_several_frames()
    {
        var loader = new BatchedAssetLoader<TextAsset>("Demo");
        List<TextAsset>? loaded = null;

        loader.Load(Keys(0, 45), assets => loaded = [.. assets]);
        // A loader handles one list at a time; a second call throws while the first is still
        // running, even for an empty list.
        Assert.Throws<InvalidOperationException>(() => loader.Load([], null));
        var linesByFrame = new List<int>();
        // Runs one frame at a time and notes how many parts were logged in each. The limit of 50
        // ends the loop if the callback never comes.
        for (var frame = 0; loaded is null && frame < 50; frame++)
        {
            var before = Parts();
            _test.Run();
            linesByFrame.Add(Parts() - before);
        }

        Assert.Equal(Enumerable.Range(0, 45).Select(static i => $"{i}"), loaded!.Select(static text => text.Text));
        Assert.Equal(1, linesByFrame.Max());
        var log = _log.Lines.Where(static line => line.StartsWith("Info [LOADING]") && !line.Contains("to cache")).ToArray();
        Assert.Equal("Info [LOADING] Starting to load 45 'Demo'...", log[0]);
        // Entry 0 is the start message, so entries 1 to 3 are the batches: 45 = 20 + 20 + 5.
        Assert.Equal([20, 20, 5], log[1..4].Select(static line => int.Parse(line.Split("batch, ")[1].Split(' ')[0])));
        Assert.StartsWith("Info [LOADING] Finished batch loading for 45 'Demo', took: ", log[4]);
        Assert.Equal("44", Assets.GetFromCache<TextAsset>("text44")!.Text);

        int Parts() => _log.Lines.Count(static line => line.StartsWith("Info [LOADING] Loaded part"));
    }

    [Fact]
    public void A_batch_that_fails_is_missing_and_the_rest_arrives()
    {
        var keys = Keys(0, 20);
        // The 20 unknown keys fill the second batch exactly, so the failure costs none of the
        // valid keys: 20 + 5 = 25 arrive.
        keys.AddRange(Enumerable.Range(0, 20).Select(static i => $"unknown{i}"));
        keys.AddRange(Keys(40, 5));
        // Starts at -1 so that a callback with zero assets would still end the wait.
        var count = -1;

        new BatchedAssetLoader<TextAsset>("Demo").Load(keys, assets => count = assets.Count);
        _test.RunUntil(() => count >= 0);

        Assert.Equal(25, count);
        Assert.Contains(_log.Lines, static line => line.StartsWith("Error [LOADING] Failed to load part of 'Demo' batch, 20 assets were not loaded (took "));
    }

    [Fact]
    public void A_scene_without_a_key_is_refused()
    {
        Assets.LoadScene("", static _ => Assert.Fail("nothing was loaded"), SceneMode.Additive, true);
        Assets.LoadScene(null, static _ => Assert.Fail("nothing was loaded"), SceneMode.Additive, true);

        Assert.Equal(2, _log.Lines.Count(static line => line.StartsWith("Error Can not load any scene using an empty or null key")));
    }

    private static List<object> Keys(int first, int count) => [.. Enumerable.Range(first, count).Select(static i => $"text{i:00}")];
}
