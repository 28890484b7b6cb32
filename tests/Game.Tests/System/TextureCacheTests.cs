using System.Net;
using Korvex.Engine;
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
        var textures = Enumerable.Range(0, 20).Select(i => Get($"{_address}{i}.png")[0].Texture!).ToList();

        Assert.Equal(textures[..12], textures.Where(static texture => texture.HasDiscardedPixels));
        Assert.Equal(textures[^1].Pixels, textures[0].Pixels);
    }

    private IReadOnlyList<CacheResult> Get(params string[] locations) => _host.Await(_cache.GetAsync(locations));

    private void Answer(HttpListenerContext context)
    {
        Interlocked.Increment(ref _requests);
        if (context.Request.RawUrl!.Contains("missing")) context.Response.StatusCode = 404;
        else context.Response.OutputStream.Write(LocalSite.Picture());
    }
}
