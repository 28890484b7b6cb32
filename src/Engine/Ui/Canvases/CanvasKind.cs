namespace Korvex.Engine.Ui;

/// <summary>The render mode of a canvas.</summary>
public enum CanvasKind
{
    /// <summary>In screen space, drawn over all cameras.</summary>
    Overlay,

    /// <summary>In screen space, at a distance in front of the UI camera.</summary>
    Camera,

    /// <summary>In world space: drawn by the scene's cameras and never hit-tested.</summary>
    World,
}
