namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Says when a state counts as shown or hidden. The class of the configuration chooses the handler.</summary>
public interface IUiStateVisibilityConfig;

/// <summary>After a fixed time; elements may still be under way then.</summary>
public sealed class TimedUiStateVisibilityConfig : IUiStateVisibilityConfig
{
    /// <summary>Seconds.</summary>
    public float Duration { get; set; }
}

/// <summary>When all its elements have arrived.</summary>
public sealed class WaitForElementsUiStateVisibilityConfig : IUiStateVisibilityConfig;
