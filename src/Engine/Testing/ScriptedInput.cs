using System.Numerics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Testing;

/// <summary>A scriptable input source for tests. Keys and buttons stay held until released.</summary>
public sealed class ScriptedInput : IInputSource
{
    private static readonly Key[] _allKeys = Enum.GetValues<Key>();
    private static readonly MouseButton[] _allButtons = Enum.GetValues<MouseButton>();

    private readonly HashSet<Key> _keys = [];
    private readonly HashSet<MouseButton> _buttons = [];
    private string _typed = "";
    private float _wheel;

    /// <summary>Pixels, origin bottom-left. Initially outside the window.</summary>
    public Vector2 Pointer { get; set; } = new(-1, -1);

    public bool HasFocus { get; set; } = true;

    public void Hold(MouseButton button) => _buttons.Add(button);

    public void Release(MouseButton button) => _buttons.Remove(button);

    public void Hold(Key key) => _keys.Add(key);

    public void Release(Key key) => _keys.Remove(key);

    /// <summary>Arrives in the next frame.</summary>
    public void Type(string text) => _typed += text;

    /// <summary>Notches, up positive; they arrive in the next frame.</summary>
    public void Scroll(float notches) => _wheel += notches;

    public void Read(InputState state)
    {
        state.Pointer = Pointer;
        state.HasFocus = HasFocus;
        state.Wheel = _wheel;
        state.TypedText.Append(_typed);
        (_wheel, _typed) = (0, "");
        foreach (var button in _allButtons) state.Set(button, HasFocus && _buttons.Contains(button));
        foreach (var key in _allKeys) state.Set(key, HasFocus && _keys.Contains(key));
    }
}
