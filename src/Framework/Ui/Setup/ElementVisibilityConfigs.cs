using Korvex.Engine;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Says how an element is shown and hidden. The class of the configuration chooses the handler.</summary>
public interface IUiElementVisibilityConfig;

/// <summary>The element's animator plays it in and out and tells by the tag of its state when it has arrived.</summary>
public sealed class AnimatorUiElementVisibilityConfig : IUiElementVisibilityConfig
{
    /// <summary>The flag that says whether the element is to be visible.</summary>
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

/// <summary>The element's object is switched on and off.</summary>
public sealed class SceneObjectUiElementVisibilityConfig : IUiElementVisibilityConfig;
