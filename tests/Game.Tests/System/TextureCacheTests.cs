using System.Net;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Testing;
using Korvex.Vantor.System.TextureCaching;

namespace Korvex.Vantor.Tests.System;

public sealed class TextureCacheTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly TextureCache _cache = new();
    private readonly LocalSite _site;
    private readonly string _address;
    private int _requests;

    public TextureCacheTests()
    {
        _site = new LocalSite(Answer);
        _address = _site.Address + "/";
    }

    public void Dispose()
    {
        _site.Dispose();
        _host.Dispose();
    }

    [Fact]
    public void A_texture_is_downloaded_once_and_destroyed_with_the_cache()
    {
        var all = Get(_address + "a.png", "", _address + "a.png", _address + "missing.png");

        Assert.Equal([true, false, true, false], all.Select(static result => result.Success));
        Assert.Same(all[0].Texture, all[2].Texture);
        Assert.Equal("Specified texture location is null or empty", all[1].Error);
        Assert.Same(all[0].Texture, Get(_address + "a.png")[0].Texture);
        Assert.Equal(2, _requests);

        Assert.False(Get(_address + "missing.png")[0].Success);
        Assert.Equal(3, _requests); // a failure is tried again

        _cache.Dispose();
        _host.Run(2);
        Assert.True(EngineObject.IsMissing(all[0].Texture));
        Assert.False(_cache.HasCached(_address + "a.png"));
    }

    [Fact]
    public void Older_textures_stay_usable_but_only_the_latest_keep_their_pixels()
    {
        var textures = Enumerable.Range(0, 20).Select(i => GetWithoutDelay($"{_address}{i}.png")).ToList();

        Assert.Equal(textures[..12], textures.Where(static texture => texture.HasDiscardedPixels));
        Assert.Equal(textures[^1].Pixels, textures[0].Pixels);

        Texture GetWithoutDelay(string location)
        {
            var download = _cache.GetAsync(location);
            _host.RunUntil(() => download.IsCompleted, seconds: 0);
            return download.Result.Texture!;
        }
    }

    [Fact]
    public void A_texture_that_nothing_draws_gives_up_its_pixels()
    {
        var texture = Get(_address + "a.png")[0].Texture!;

        _host.Run(3, seconds: 1);

        Assert.True(texture.HasDiscardedPixels);
    }

    [Fact]
    public void A_full_cache_forgets_the_least_recently_requested_texture_without_destroying_it()
    {
        var textures = Get(_address + "often.png", _address + "once.png");

        for (var i = 0; _cache.HasCached(_address + "once.png") && i < 1000; i += 10)
            Get([_address + "often.png", .. Enumerable.Range(i, 10).Select(n => $"{_address}{n}.png")]);
        _host.Run(2);

        Assert.False(_cache.HasCached(_address + "once.png"));
        Assert.Same(textures[0].Texture, Get(_address + "often.png")[0].Texture);
        Assert.False(textures[1].Texture!.IsDestroyed);
    }

    private IReadOnlyList<CacheResult> Get(params string[] locations) => _host.Await(_cache.GetAsync(locations));

    private void Answer(HttpListenerContext context)
    {
        Interlocked.Increment(ref _requests);
        if (context.Request.RawUrl!.Contains("missing")) context.Response.StatusCode = 404;
        else context.Response.OutputStream.Write(LocalSite.Picture());
    }
}
