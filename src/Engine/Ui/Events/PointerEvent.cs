using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>What a control learns about the pointer. The object is reused; copy what must be kept.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels, origin bottom-left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The topmost object under the pointer, not necessarily the one that is called.</summary>
    public SceneObject? Target { get; internal set; }

    /// <summary>The object that took the press and may still be clicked.</summary>
    public SceneObject? Pressed { get; internal set; }

    public bool IsDragging { get; internal set; }
}
