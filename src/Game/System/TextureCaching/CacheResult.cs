namespace Korvex.Vantor.System.TextureCaching;

/// <summary>The result of a cache request: a texture owned by the cache, or an error.</summary>
public readonly record struct CacheResult
{
    public CacheResult(string? textureLocation, Texture texture) =>
        (Success, TextureLocation, Texture) = (true, textureLocation, texture);

    public CacheResult(string? textureLocation, string error) => (Error, TextureLocation) = (error, textureLocation);

    public bool Success { get; }

    /// <summary>Null on success.</summary>
    public string? Error { get; }

    /// <summary>The requested location.</summary>
    public string? TextureLocation { get; }

    /// <summary>Null on failure.</summary>
    public Texture? Texture { get; }
}
