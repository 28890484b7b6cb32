using Korvex.Engine.Web;

namespace Korvex.Vantor.System.TextureCaching;

/// <inheritdoc/>
public sealed class TextureCache : ITextureCache
{
    private const string TEXTURE_LOCATION_NULL_OR_EMPTY_ERROR = "Specified texture location is null or empty";

    /// <summary>A design's picture takes 5 MB decoded. Drawing frees them, but a row that is scrolled past is never drawn.</summary>
    private const int MaxDecoded = 8;

    /// <summary>A design's file takes about 0.1 MB, and every challenge brings new ones. This is several leaderboard pages.</summary>
    private const int MaxCached = 200;

    /// <summary>Any texture that is needed on screen has been uploaded within this time.</summary>
    private static readonly TimeSpan _decodedLifetime = TimeSpan.FromSeconds(1);

    // The least recently requested comes first.
    private readonly OrderedDictionary<string, Texture> _loadedTextures = [];
    private readonly Queue<Texture> _decoded = [];

    // Concurrent requests for a location share one download.
    private readonly Dictionary<string, Task<CacheResult>> _downloads = [];
    private bool _isDisposed;

    public Task<CacheResult> GetAsync(string? textureLocation)
    {
        if (string.IsNullOrEmpty(textureLocation))
            return Task.FromResult(new CacheResult(textureLocation, TEXTURE_LOCATION_NULL_OR_EMPTY_ERROR));
        if (_loadedTextures.Remove(textureLocation, out var loaded))
        {
            _loadedTextures.Add(textureLocation, loaded);
            return Task.FromResult(new CacheResult(textureLocation, loaded));
        }

        if (_downloads.TryGetValue(textureLocation, out var running)) return running;

        var download = Download(textureLocation);
        if (!download.IsCompleted) _downloads.Add(textureLocation, download);
        return download;
    }

    public async Task<IReadOnlyList<CacheResult>> GetAsync(string?[] textureLocations) =>
        await Task.WhenAll(textureLocations.Select(GetAsync));

    public bool HasCached(string? textureLocation) => textureLocation is not null && _loadedTextures.ContainsKey(textureLocation);

    public void Dispose()
    {
        _isDisposed = true;
        foreach (var texture in _loadedTextures.Values) EngineObject.Destroy(texture);
        _loadedTextures.Clear();
        _decoded.Clear();
    }

    private async Task<CacheResult> Download(string location)
    {
        using var request = TextureRequest.Send(location);
        await request;
        _downloads.Remove(location);
        if (request.Texture is not { } picture) return new CacheResult(location, request.ErrorText);
        if (_isDisposed)
        {
            EngineObject.Destroy(picture);
            return new CacheResult(location, "The cache was disposed during the download.");
        }

        picture.Name = location;
        _loadedTextures.Add(location, picture);

        // Left to the garbage collector and not destroyed, in case a screen still shows it.
        if (_loadedTextures.Count > MaxCached) _loadedTextures.RemoveAt(0);
        _decoded.Enqueue(picture);
        if (_decoded.Count > MaxDecoded) _decoded.Dequeue().DiscardPixels();
        _ = DiscardPixelsLater(picture);
        return new CacheResult(location, picture);
    }

    private static async Task DiscardPixelsLater(Texture picture)
    {
        await Task.Delay(_decodedLifetime, Time.Provider);
        picture.DiscardPixels();
    }
}
