namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Defines when a state counts as shown or hidden. The config's type selects the handler.</summary>
public interface IUiStateVisibilityConfig;

/// <summary>After a fixed time; elements may still be animating.</summary>
public sealed class TimedUiStateVisibilityConfig : IUiStateVisibilityConfig
{
    /// <summary>Seconds.</summary>
    public float Duration { get; set; }
}

/// <summary>When all its elements have finished their transitions.</summary>
public sealed class WaitForElementsUiStateVisibilityConfig : IUiStateVisibilityConfig;
