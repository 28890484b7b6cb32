using System.Numerics;

namespace Korvex.Engine.Input;

/// <summary>A finger on the screen, or a mouse button that stands for one.</summary>
public sealed record Finger(int Index, Vector2 Position, Vector2 PreviousPosition, bool StartedOverUi, bool IsOverUi);
