using System.Numerics;

namespace Korvex.Engine.Input;

/// <summary>
/// Turns a window's ordered events into the one <see cref="InputState"/> per frame that the engine reads. Every press, release
/// and piece of text gets a frame of its own, so none is lost or reordered however slow the frames are; pointer moves and wheel
/// steps that follow each other share one.
/// </summary>
public sealed class InputQueue : IInputSource
{
    private readonly List<Entry> _entries = [];
    private int _next;
    private Vector2 _pointer;
    private bool _hasFocus = true;

    private enum Kind { Move, Button, Wheel, Key, Text, Focus }

    /// <summary>How many frames must run to deliver everything that is queued.</summary>
    public int PendingFrames => _entries.Count - _next;

    public void AddMove(Vector2 position) => _entries.Add(new Entry(Kind.Move) { Position = position });

    public void AddButton(MouseButton button, bool isDown, Vector2 position) =>
        _entries.Add(new Entry(Kind.Button) { Button = button, IsDown = isDown, Position = position });

    public void AddKey(Key key, bool isDown) => _entries.Add(new Entry(Kind.Key) { Key = key, IsDown = isDown });

    public void AddText(string text) => _entries.Add(new Entry(Kind.Text) { Text = text });

    public void AddWheel(float notches)
    {
        if (PendingFrames > 0 && _entries[^1].Kind == Kind.Wheel) _entries[^1] = _entries[^1] with { Notches = _entries[^1].Notches + notches };
        else _entries.Add(new Entry(Kind.Wheel) { Notches = notches });
    }

    public void AddFocus(bool hasFocus)
    {
        // A window system may release held buttons itself just before it reports the loss. That must not complete a click.
        while (!hasFocus && EndsWithReleaseOfDeliveredPress()) _entries.RemoveAt(_entries.Count - 1);
        _entries.Add(new Entry(Kind.Focus) { IsDown = hasFocus });
    }

    /// <summary>
    /// Downsamples the queued pointer moves to about <paramref name="frames"/>, keeping the last of every run. A stroke made
    /// during one long frame keeps its shape, and a fast mouse does not cause extra frames.
    /// </summary>
    public void MergeMoves(int frames)
    {
        var moves = 0;
        for (var i = _next; i < _entries.Count; i++)
            if (_entries[i].Kind == Kind.Move) moves++;

        var stride = (moves + frames - 1) / frames;
        var kept = _next;
        var run = 0;
        for (var i = _next; i < _entries.Count; i++)
        {
            var isInsideRun = _entries[i].Kind == Kind.Move && i + 1 < _entries.Count && _entries[i + 1].Kind == Kind.Move;
            if (isInsideRun && ++run < stride) continue;
            run = 0;
            _entries[kept++] = _entries[i];
        }

        _entries.RemoveRange(kept, _entries.Count - kept);
    }

    public void Read(InputState state)
    {
        if (PendingFrames > 0) Apply(_entries[_next++], state);
        if (PendingFrames == 0)
        {
            _entries.Clear();
            _next = 0;
        }

        state.Pointer = _pointer;
        state.HasFocus = _hasFocus;
    }

    private void Apply(Entry entry, InputState state)
    {
        switch (entry.Kind)
        {
            case Kind.Move:
                _pointer = entry.Position;
                break;
            case Kind.Button:
                _pointer = entry.Position;
                // The click that activates the window can arrive before the focus event.
                _hasFocus |= entry.IsDown;
                state.Set(entry.Button, entry.IsDown);
                break;
            case Kind.Wheel:
                state.Wheel = entry.Notches;
                break;
            case Kind.Key:
                state.Set(entry.Key, entry.IsDown);
                break;
            case Kind.Text:
                state.TypedText.Append(entry.Text);
                break;
            case Kind.Focus:
                _hasFocus = entry.IsDown;
                break;
        }
    }

    private bool EndsWithReleaseOfDeliveredPress()
    {
        if (PendingFrames == 0 || _entries[^1] is not { Kind: Kind.Button, IsDown: false } release) return false;
        for (var i = _next; i < _entries.Count; i++)
            if (_entries[i] is { Kind: Kind.Button, IsDown: true } press && press.Button == release.Button) return false;
        return true;
    }

    private readonly record struct Entry(Kind Kind)
    {
        public Vector2 Position { get; init; }

        public MouseButton Button { get; init; }

        public Key Key { get; init; }

        public bool IsDown { get; init; }

        public float Notches { get; init; }

        public string? Text { get; init; }
    }
}
