using System.Numerics;
using Korvex.Engine.Input;
using Raylib_cs;
using MouseButton = Korvex.Engine.Input.MouseButton;

namespace Korvex.Engine.Desktop;

/// <summary>
/// Mouse and keyboard. The window library forgets a press and release that fall between two looks, so the loop calls
/// <see cref="Collect"/> after every one of its looks and the game reads the sum once a frame.
/// </summary>
public sealed class DesktopInput : IInputSource
{
    private static readonly (Key Key, KeyboardKey Code)[] _keys = CreateKeys();
    private static readonly Raylib_cs.MouseButton[] _buttons =
        [Raylib_cs.MouseButton.Left, Raylib_cs.MouseButton.Right, Raylib_cs.MouseButton.Middle];

    private readonly bool[] _keyPressed = new bool[_keys.Length];
    private readonly bool[] _buttonPressed = new bool[3];
    private readonly List<int> _typed = [];
    private float _wheel;

    /// <summary>After every look at the devices.</summary>
    public void Collect()
    {
        _wheel += Raylib.GetMouseWheelMove();
        for (var i = 0; i < _buttons.Length; i++) _buttonPressed[i] |= Raylib.IsMouseButtonDown(_buttons[i]);
        for (var i = 0; i < _keys.Length; i++) _keyPressed[i] |= Raylib.IsKeyDown(_keys[i].Code);
        for (var typed = Raylib.GetCharPressed(); typed != 0; typed = Raylib.GetCharPressed()) _typed.Add(typed);
    }

    public void Read(InputState state)
    {
        var scale = Raylib.GetRenderWidth() / (float)Math.Max(1, Raylib.GetScreenWidth());
        var pointer = Raylib.GetMousePosition() * scale;
        state.Pointer = new Vector2(pointer.X, Raylib.GetRenderHeight() - pointer.Y);
        state.HasFocus = Raylib.IsWindowFocused();
        state.Wheel = _wheel;
        _wheel = 0;
        foreach (var typed in _typed) state.TypedText.Append(char.ConvertFromUtf32(typed));
        _typed.Clear();
        for (var i = 0; i < _buttons.Length; i++) state.Set((MouseButton)i, Take(_buttonPressed, i) && state.HasFocus);
        for (var i = 0; i < _keys.Length; i++) state.Set(_keys[i].Key, Take(_keyPressed, i) && state.HasFocus);
    }

    private static bool Take(bool[] flags, int index)
    {
        var value = flags[index];
        flags[index] = false;
        return value;
    }

    private static (Key, KeyboardKey)[] CreateKeys()
    {
        var keys = new List<(Key, KeyboardKey)>();
        for (var i = 0; i < 26; i++) keys.Add((Key.A + i, KeyboardKey.A + i));
        for (var i = 0; i < 10; i++) keys.Add((Key.Digit0 + i, KeyboardKey.Zero + i));
        for (var i = 0; i < 12; i++) keys.Add((Key.F1 + i, KeyboardKey.F1 + i));
        keys.AddRange(
        [
            (Key.Escape, KeyboardKey.Escape), (Key.Enter, KeyboardKey.Enter), (Key.KeypadEnter, KeyboardKey.KpEnter),
            (Key.Tab, KeyboardKey.Tab), (Key.Space, KeyboardKey.Space), (Key.Backspace, KeyboardKey.Backspace),
            (Key.Delete, KeyboardKey.Delete), (Key.Insert, KeyboardKey.Insert), (Key.Home, KeyboardKey.Home),
            (Key.End, KeyboardKey.End), (Key.PageUp, KeyboardKey.PageUp), (Key.PageDown, KeyboardKey.PageDown),
            (Key.Up, KeyboardKey.Up), (Key.Down, KeyboardKey.Down), (Key.Left, KeyboardKey.Left), (Key.Right, KeyboardKey.Right),
            (Key.LeftShift, KeyboardKey.LeftShift), (Key.RightShift, KeyboardKey.RightShift),
            (Key.LeftControl, KeyboardKey.LeftControl), (Key.RightControl, KeyboardKey.RightControl),
            (Key.LeftAlt, KeyboardKey.LeftAlt), (Key.RightAlt, KeyboardKey.RightAlt),
        ]);
        return [.. keys];
    }
}
