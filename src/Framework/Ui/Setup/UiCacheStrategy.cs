namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>What happens to an element that is no longer used.</summary>
public enum UiCacheStrategy
{
    /// <summary>It is destroyed.</summary>
    NotCached = 0,

    /// <summary>It is kept inactive for reuse.</summary>
    CachedForever = 1,

    /// <summary>It is kept until a game area loads whose states do not use it.</summary>
    CachedForGameArea = 2,
}
