using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>The data of a pointer event. The instance is reused, so copy any values you keep.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels, origin bottom-left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The topmost object under the pointer, which is not necessarily the receiver of the event.</summary>
    public SceneObject? Target { get; internal set; }

    /// <summary>The object that received the press and may still be clicked.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>True if this press came quickly after the previous one, at the same place.</summary>
    public bool IsDoubleClick { get; internal set; }

    public bool IsDragging { get; internal set; }
}
