using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.System.TextureCaching;

/// <summary>Downloads pictures and keeps them for the next time. A failure is an answer, never an error of the task.</summary>
public interface ITextureCache : IGlobalService
{
    Task<CacheResult> GetAsync(string? textureLocation);

    /// <summary>One answer for each location, in their order.</summary>
    Task<IReadOnlyList<CacheResult>> GetAsync(string?[] textureLocations);

    bool HasCached(string? textureLocation);
}
