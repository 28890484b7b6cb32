namespace Korvex.Vantor.System.TextureCaching;

/// <summary>Downloads and caches textures. Failures are returned as results and never fault the task.</summary>
public interface ITextureCache : IGlobalService
{
    Task<CacheResult> GetAsync(string? textureLocation);

    /// <summary>One result per location, in the same order.</summary>
    Task<IReadOnlyList<CacheResult>> GetAsync(string?[] textureLocations);

    bool HasCached(string? textureLocation);
}
