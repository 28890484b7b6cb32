using System.Numerics;
using System.Text;

namespace Korvex.Engine.Input;

/// <summary>The state of the input devices in one frame. Positions are in pixels, origin bottom-left, y up.</summary>
public sealed class InputState
{
    private readonly bool[] _held = new bool[Enum.GetValues<Key>().Length];
    private readonly bool[] _down = new bool[Enum.GetValues<Key>().Length];
    private readonly bool[] _buttons = new bool[3];
    private readonly bool[] _buttonsDown = new bool[3];

    // Changes between two frames are delivered one per frame, so a quick click is still seen as down and then up.
    private readonly Queue<bool>[] _buttonChanges = [new(), new(), new()];
    private readonly bool[] _lastReported = new bool[3];

    public Vector2 Pointer { get; set; }

    /// <summary>Notches since the last frame, up positive.</summary>
    public float Wheel { get; set; }

    /// <summary>Losing focus releases all buttons and keys.</summary>
    public bool HasFocus { get; set; } = true;

    public StringBuilder TypedText { get; } = new();

    public bool IsHeld(Key key) => _held[(int)key];

    public bool WentDown(Key key) => _down[(int)key];

    public bool IsHeld(MouseButton button) => _buttons[(int)button];

    public bool WentDown(MouseButton button) => _buttonsDown[(int)button];

    public void Set(Key key, bool held)
    {
        if (held && !_held[(int)key]) _down[(int)key] = true;
        _held[(int)key] = held;
    }

    public void Set(MouseButton button, bool held)
    {
        if (_lastReported[(int)button] == held) return;
        _lastReported[(int)button] = held;
        _buttonChanges[(int)button].Enqueue(held);
    }

    /// <summary>Clears the per-frame state. Call before reading the devices.</summary>
    public void BeginFrame()
    {
        Array.Clear(_down);
        TypedText.Clear();
        Wheel = 0;
    }

    /// <summary>
    /// Call after reading the devices. Applies the next queued change of each button, or releases everything if focus is lost.
    /// </summary>
    public void EndReading()
    {
        if (!HasFocus)
        {
            Array.Clear(_held);
            Array.Clear(_down);
            Array.Clear(_lastReported);
            TypedText.Clear();
            Wheel = 0;
            foreach (var changes in _buttonChanges) changes.Clear();
        }

        for (var i = 0; i < _buttons.Length; i++)
        {
            var before = _buttons[i];
            if (_buttonChanges[i].TryDequeue(out var held)) _buttons[i] = held;
            else if (!HasFocus) _buttons[i] = false;
            _buttonsDown[i] = _buttons[i] && !before;
        }
    }
}
