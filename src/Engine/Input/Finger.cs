using System.Numerics;

namespace Korvex.Engine.Input;

/// <summary>A touch, real or emulated with a mouse button. The same instance is used from down to up.</summary>
public sealed class Finger(int index, Vector2 position, Vector2 previousPosition, bool startedOverUi, bool isOverUi)
{
    public int Index => index;

    /// <summary>Pixels, origin bottom-left.</summary>
    public Vector2 Position { get; private set; } = position;

    /// <summary>The position in the previous frame.</summary>
    public Vector2 PreviousPosition { get; private set; } = previousPosition;

    public Vector2 Delta => Position - PreviousPosition;

    public bool StartedOverUi => startedOverUi;

    public bool IsOverUi { get; private set; } = isOverUi;

    internal void MoveTo(Vector2 position, bool isOverUi)
    {
        PreviousPosition = Position;
        Position = position;
        IsOverUi = isOverUi;
    }
}
