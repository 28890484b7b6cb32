namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>In which order the old states go and the new one comes.</summary>
public enum UiTransitionTiming
{
    Simultaneously = 0,

    /// <summary>The old ones go first.</summary>
    Successively = 1,

    /// <summary>The new one comes first.</summary>
    ReversedSuccessively = 2,
}

/// <summary>Whether something new lies above or below what is there.</summary>
public enum UiTransitionSorting
{
    Above = 0,
    Below = 1,
}
