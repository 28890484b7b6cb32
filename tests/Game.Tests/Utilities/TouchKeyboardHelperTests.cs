/*
 * Drives the on-screen keyboard helper through a simulated text entry and checks the label, the
 * callbacks and their order. The constructor binds the routine runner and opens the keyboard, so
 * each test starts with an open entry holding "Ada". Tests then change or close that entry and run
 * the host for some frames, since the helper reacts during updates.
 */
using Korvex.Engine;
using Korvex.Engine.Devices;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class TouchKeyboardHelperTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly TestHost _test = new();
    private readonly List<string> _calls = [];
    private readonly PlainLabel _label;
    private readonly TouchKeyboardHelper _keyboard;

    public TouchKeyboardHelperTests()
    {
        // The runner has to be bound before the helper is constructed.
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        _label = new SceneObject("Name", new RectTransform()).AddComponent<PlainLabel>();
        _keyboard = new TouchKeyboardHelper(
            _label, text => _calls.Add($"completed {text}"), () => _calls.Add("hidden"), () => _calls.Add("cancelled"), maxLength: 30, text: "Ada");
    }

    /// <summary>
    /// Looks up the current entry on each access; it is expected to exist, so use it while the
    /// keyboard is open.
    /// </summary>
    private TextEntrySession Entry => ((TextEntries)_test.Host.Services.TextEntry).Current!;

    public void Dispose()
    {
        // The host goes first, so the log is still there while it shuts down.
        _test.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Confirmed_text_is_truncated_to_the_limit()
    {
        // The initial text is selected as a whole: start 0, length 3.
        Assert.Equal((0, 3), (Entry.SelectionStart, Entry.SelectionLength));

        Entry.Text = new string('x', 40);
        _test.Run();
        // The label already shows the shortened text while the entry is still open, after a single
        // run.
        Assert.Equal(new string('x', 30), _label.Text);
        Entry.Close(TextEntryStatus.Done);
        _test.Run(3);

        // The text is reported before the hidden callback, and with 30 characters rather than the
        // 40 typed.
        Assert.Equal([$"completed {new string('x', 30)}", "hidden"], _calls);
        Assert.Contains("Info TouchKeyboardHelper.UpdateKeyboard Keyboard deactivated with state:'Done'", _log.Lines);
    }

    [Theory]
    [InlineData(TextEntryStatus.Canceled)]
    [InlineData(TextEntryStatus.LostFocus)]
    public void Leaving_cancels(TextEntryStatus status)
    {
        Entry.Close(status);
        _test.Run(3);

        // Both ways of leaving end in the same two callbacks, and the text is not reported as
        // completed.
        Assert.Equal(["cancelled", "hidden"], _calls);
    }

    [Fact]
    public void Closing_the_keyboard_reports_no_text()
    {
        _keyboard.Close();
        _test.Run(3);

        // Closing from code is neither a confirmation nor a cancellation, so the hidden callback
        // comes alone.
        Assert.Equal(["hidden"], _calls);
        Assert.False(_keyboard.Active);
    }
}
