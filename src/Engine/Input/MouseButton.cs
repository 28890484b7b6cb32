namespace Korvex.Engine.Input;

/// <summary>The buttons that <see cref="PlayerInput"/> and <see cref="MouseFingers"/> tell apart.</summary>
public enum MouseButton
{
    Left,
    Right,
    Middle,
}
