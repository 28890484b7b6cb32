namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>What becomes of an element that nobody uses any more.</summary>
public enum UiCacheStrategy
{
    /// <summary>It is destroyed.</summary>
    NotCached = 0,

    /// <summary>It waits, switched off, for its next use.</summary>
    CachedForever = 1,

    /// <summary>It waits until a game area starts whose states have no use for it.</summary>
    CachedForGameArea = 2,
}
