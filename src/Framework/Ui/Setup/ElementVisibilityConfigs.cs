using Korvex.Engine;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Defines how an element is shown and hidden. The config's type selects the handler.</summary>
public interface IUiElementVisibilityConfig;

/// <summary>The element's animator plays the transition; a tagged animator state marks its end.</summary>
public sealed class AnimatorUiElementVisibilityConfig : IUiElementVisibilityConfig
{
    /// <summary>The bool parameter that shows or hides the element.</summary>
    public UiAnimation Animation { get; set; } = UiAnimation.Default;

    public string VisibleStateTag { get; set; } = "Visible";

    public string HiddenStateTag { get; set; } = "Hidden";

    public int StateLayer { get; set; }

    public bool DeactivateObjectWhenHidden { get; set; }
}

/// <summary>The element's canvas group fades.</summary>
public sealed class CanvasGroupAlphaUiElementVisibilityConfig : IUiElementVisibilityConfig
{
    /// <summary>Seconds, for a curve whose last key is at time 1. A key at 0.5 doubles them.</summary>
    public float Duration { get; set; } = 1;

    public Curve Curve { get; set; } = Curve.EaseInOut();

    public bool DeactivateObjectWhenHidden { get; set; }
}

/// <summary>The element's object is activated and deactivated.</summary>
public sealed class SceneObjectUiElementVisibilityConfig : IUiElementVisibilityConfig;
