using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>Where a canvas stands.</summary>
public enum CanvasKind
{
    /// <summary>On the window, above every camera.</summary>
    Overlay,

    /// <summary>At a distance before the interface's camera.</summary>
    Camera,

    /// <summary>In the scene, drawn by its cameras, never hit.</summary>
    World,
}
