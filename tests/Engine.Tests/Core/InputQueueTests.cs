using System.Numerics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Tests.Core;

public sealed class InputQueueTests
{
    private readonly InputQueue _queue = new();
    private readonly InputState _state = new();

    [Theory]
    [InlineData(1, new[] { 12 })]
    [InlineData(3, new[] { 4, 8, 12 })]
    [InlineData(5, new[] { 3, 6, 9, 12 })]
    public void Thins_moves_evenly_and_keeps_the_last_before_a_press(int frames, int[] expected)
    {
        for (var x = 1; x <= 12; x++) _queue.AddMove(new Vector2(x, 0));
        _queue.AddButton(MouseButton.Left, true, new Vector2(12, 0));

        _queue.MergeMoves(frames);

        Assert.Equal(expected, ReadAll(() => (int)_state.Pointer.X).SkipLast(1));
        Assert.True(_state.WentDown(MouseButton.Left));
    }

    [Theory]
    [InlineData(true, false)] // held since an earlier frame: the release is caused by the focus loss
    [InlineData(false, true)] // a complete click, then the focus loss
    public void A_release_just_before_focus_loss_counts_only_as_part_of_a_complete_click(bool wasHeld, bool counts)
    {
        _queue.AddButton(MouseButton.Left, true, default);
        if (wasHeld) ReadAll(static () => 0);
        _queue.AddButton(MouseButton.Left, false, default);
        _queue.AddFocus(false);

        var releasedWithFocus = ReadAll(() => _state.HasFocus && !_state.IsHeld(MouseButton.Left));

        Assert.Equal(counts, releasedWithFocus.Contains(true));
        Assert.False(_state.IsHeld(MouseButton.Left));
    }

    private List<T> ReadAll<T>(Func<T> observe)
    {
        var frames = new List<T>();
        while (_queue.PendingFrames > 0)
        {
            _state.BeginFrame();
            _queue.Read(_state);
            _state.EndReading();
            frames.Add(observe());
        }

        return frames;
    }
}
