using System.Numerics;

namespace Korvex.Engine.Input;

/// <summary>
/// Keys, mouse and typed text of this frame, for code that needs neither fingers nor controls. Keys are withheld while a
/// text field has the focus or the developer console is shown.
/// </summary>
public static class PlayerInput
{
    private static readonly HostValue<InputState> _state = new(static () => new InputState());

    /// <summary>Pixels, origin bottom-left.</summary>
    public static Vector2 Pointer => _state.Value.Pointer;

    /// <summary>Notches in this frame, up positive.</summary>
    public static float Wheel => _state.Value.Wheel;

    public static bool HasFocus => _state.Value.HasFocus;

    internal static InputState State => _state.Value;

    public static bool IsHeld(Key key) => !Keyboard.IsCaptured && Keyboard.IsHeld(key);

    /// <summary>True only in the frame in which the key was pressed.</summary>
    public static bool WentDown(Key key) => !Keyboard.IsCaptured && Keyboard.WentDown(key);

    public static bool IsHeld(MouseButton button) => _state.Value.IsHeld(button);

    /// <summary>True only in the frame in which the button was pressed.</summary>
    public static bool WentDown(MouseButton button) => _state.Value.WentDown(button);

    internal static void Read()
    {
        var state = _state.Value;
        state.BeginFrame();
        EngineHost.Current.Services.Input.Read(state);
        state.EndReading();
    }
}
