namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>The order in which the old states are hidden and the new one is shown.</summary>
public enum UiTransitionTiming
{
    Simultaneously = 0,

    /// <summary>The old states are hidden first.</summary>
    Successively = 1,

    /// <summary>The new state is shown first.</summary>
    ReversedSuccessively = 2,
}

/// <summary>Whether a new state or element is placed above or below the existing ones.</summary>
public enum UiTransitionSorting
{
    Above = 0,
    Below = 1,
}
