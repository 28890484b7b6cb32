using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Vantor.System.TextureCaching;

/// <summary>One answer of the cache: a picture that belongs to it, or the reason why there is none.</summary>
public readonly record struct CacheResult
{
    public CacheResult(string? textureLocation, Texture texture) =>
        (Success, TextureLocation, Texture) = (true, textureLocation, texture);

    public CacheResult(string? textureLocation, string error) => (Error, TextureLocation) = (error, textureLocation);

    public bool Success { get; }

    /// <summary>Null on success.</summary>
    public string? Error { get; }

    /// <summary>As it was asked for.</summary>
    public string? TextureLocation { get; }

    /// <summary>Null on failure.</summary>
    public Texture? Texture { get; }
}
