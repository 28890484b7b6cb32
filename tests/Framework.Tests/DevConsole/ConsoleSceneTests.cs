/*
 * Drives the console of the Debug_DevConsole scene through keys, typing and clicks, and checks
 * what it shows. The constructor runs one frame, binds the routine runner, finds the single
 * DevConsole and initialises it with the commands and helper of SampleCheats. F2 opens and closes
 * the console, which shows the command panel at first, while OpenTerminal leads to the text
 * terminal. Input reads the terminal's text field and LastResult the newest result in the panel.
 * Dispose makes a test fail if errors were logged.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.DevCon;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.DevCon;

/// <summary>Plays the authored console scene with sample commands.</summary>
public sealed class ConsoleSceneTests : IDisposable
{
    private readonly TestHost _host = TestHost.OfContent("Debug_DevConsole");
    private readonly DevConsole _console;

    public ConsoleSceneTests()
    {
        _host.Run();
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        _console = Assert.Single(Find.All<DevConsole>());
        _console.Init(new SampleCheats(), typeof(SampleCheats).Assembly, isPortraitMode: false);
    }

    private IUiDriver Ui => _host.Ui;

    private static string Input => Find.All<TextField>().Single(static input => input.Name == "Input").Text;

    private string LastResult => Ui.TextOf("Results/Scroll").Split('\n')[^1];

    public void Dispose()
    {
        // Copied before the host goes away and checked afterwards, so that the host is disposed
        // even when the check fails.
        var errors = _host.Log.Errors.ToList();
        _host.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void A_shake_toggles_once_a_second_and_the_key_always()
    {
        var device = _host.Host.Services.Device;
        _host.Run(60);
        // The acceleration stays for ten frames but must toggle only once: ten toggles would leave
        // the console closed. F2 then works at once, without the wait between shakes.
        device.Acceleration = new Vector3(4, -1, 0);
        _host.Run(10);
        Assert.True(_console.IsActive);

        _host.PressKey(Key.F2);
        Assert.False(_console.IsActive);
    }

    [Fact]
    public void Results_are_printed_as_plain_text_in_their_colour()
    {
        Assert.Equal(["<b>bold</b>"], _host.TypeCommand("Say <b>bold</b>"));
        // The colour tag is found in the raw output, while the tags typed by the user come back
        // literally.
        Assert.Contains("<color=#00FF00>", Find.All<ConsoleTerminalUI>()[0].Output);
        Assert.Equal(["Command success return type not supported."], _host.TypeCommand("Count"));
        Assert.Empty(_host.TypeCommand("clear"));
    }

    [Fact]
    public void The_history_keeps_twenty_lines_and_suggestions_do_not_interrupt_it()
    {
        _host.OpenTerminal();
        // Each line break submits. With Count that makes 21 lines, so "Give 1" is dropped and 25
        // steps up stop at "Give 2".
        for (var i = 1; i <= 20; i++) Ui.Type($"Give {i}\n");
        Ui.Type("Count\n");

        _host.PressKey(Key.Up);
        Assert.Equal("Count", Input);
        for (var i = 0; i < 25; i++) _host.PressKey(Key.Up);
        Assert.Equal("Give 2", Input);
        _host.PressKey(Key.Down);
        Assert.Equal("Give 3", Input);
    }

    [Fact]
    public void Suggestions_appear_from_the_third_letter_and_are_applied_by_key_or_click()
    {
        _host.OpenTerminal();
        Ui.Type("se");
        Assert.False(Ui.IsVisible("Suggestions"));
        Ui.Type("t");
        Assert.Equal("SetCustomVariable SetWifiMode", Ui.TextOf("Suggestions"));

        // Down and then Up end on the second suggestion, SetWifiMode. After the blank its values
        // are offered, and the typed "!" shows that a click leaves the caret at the end of the
        // field.
        _host.PressKey(Key.Down);
        _host.PressKey(Key.Up);
        _host.PressKey(Key.KeypadEnter);
        Ui.Type(" ");
        Ui.Press("Suggestions/False");
        Ui.Type("!");

        Assert.Equal("SetWifiMode False!", Input);
    }

    [Fact]
    public void A_variable_that_contains_its_own_name_is_replaced_once()
    {
        Assert.Equal(["Assigned 'x#a' to variable #a"], _host.TypeCommand("SetCustomVariable #a# x#a"));

        // Typed key by key, so the field can replace while the text grows. The value x#a contains
        // #a again; replacing it twice would give xx#a.
        foreach (var key in "Say #a-#a") Ui.Type($"{key}");
        _host.Run(5);

        Assert.Equal("Say x#a-x#a", Input);
    }

    [Fact]
    public void The_game_gets_no_keys_while_the_terminal_has_the_keyboard()
    {
        _host.OpenTerminal();
        _host.Input.Hold(Key.W);
        _host.Run();
        Assert.False(PlayerInput.IsHeld(Key.W));

        // W has been down all along, so closing the terminal is enough for the game to see it.
        _host.PressKey(Key.F2);
        Assert.True(PlayerInput.IsHeld(Key.W));

        _host.PressKey(Key.F2);
        Ui.Type("x");
        Assert.Equal("x", Input);
    }

    [Fact]
    public void The_output_is_bounded_and_follows_new_lines_unless_the_user_scrolled_up()
    {
        _host.OpenTerminal();
        var scroll = Find.All<ScrollView>().Single(static view => view.Owner.Path.EndsWith("Terminal/Scroll", StringComparison.Ordinal));
        for (var i = 0; i < 400; i++) _console.LogMessage(LogKind.Log, $"line {i}");
        _host.Run(2);
        // Of the 400 lines the last 300 remain, 100 to 399.
        Assert.Equal("line 100", _host.TerminalLines()[0]);
        Assert.Equal(0, scroll.VerticalNormalizedPosition, 0.001f);

        Ui.Drag("Terminal/Scroll", new Vector2(0, -200), 0.2f);
        _console.LogMessage(LogKind.Warning, "more");
        _host.Run(2);
        Assert.True(scroll.VerticalNormalizedPosition > 0.01f);
    }

    [Fact]
    public void The_panel_is_rebuilt_with_the_categories_of_active_areas()
    {
        // Ends open after being opened twice, so leftovers of the first panel would double the
        // categories. Shop is missing because the helper reports that area as inactive.
        _console.ToggleActiveState();
        _console.ToggleActiveState();
        _console.ToggleActiveState();
        _host.Run(3);
        Assert.Equal("Items World QA preset", Ui.TextOf("Panel/Categories"));

        Ui.Press("Content/Items");
        Ui.Press("Count/Head");
        Assert.Equal("Command success return type not supported.  Int32", LastResult);

        Ui.Press("Content/QA preset");
        Assert.Equal("", Ui.TextOf("Panel/Commands"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Closed_panels_are_garbage_collected(bool showsTerminal)
    {
        if (showsTerminal) _host.OpenTerminal();
        else _host.PressKey(Key.F2);

        // Select is lazy, so ToList is needed to run all rounds before the collection.
        var closed = Enumerable.Range(0, 20).Select(_ => Reopen()).ToList();
        GC.Collect();

        // The last one may still be referenced, for example by the buttons that stay.
        Assert.InRange(closed.Count(static category => category.IsAlive), 0, 3);

        // Must not be inlined, or the category could stay referenced from the caller's frame.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Reopen()
        {
            if (!showsTerminal) Ui.Press("Content/Items");
            var category = new WeakReference(Find.All<CheatV2Category>()[0]);
            _host.PressKey(Key.F2);
            _host.PressKey(Key.F2);
            return category;
        }
    }

    [Fact]
    public void The_panel_drops_its_oldest_results()
    {
        _host.PressKey(Key.F2);
        var panel = Find.All<CheatV2UiController>()[0];

        for (var i = 0; i < 3000; i++) panel.ShowCheatResult($"result {i}");

        Assert.Equal("result 2999", LastResult);
        // All 3000 results would take about 34,900 characters, so the older ones must have been
        // dropped.
        Assert.InRange(Ui.TextOf("Results/Scroll").Length, 10_000, 20_000);
    }

    [Fact]
    public void A_wrong_value_is_named_and_can_be_corrected_in_place()
    {
        _host.PressKey(Key.F2);
        Ui.Press("Content/Items");
        Ui.Press("Give/Head");
        Ui.Press("Footer/Execute");
        Assert.Equal("amount: a value is missing", LastResult);

        Ui.Press("amount/Field");
        Ui.Type("5x");
        // Stays switched off through the rejected call, so once the x is deleted the result is "5
        // False True".
        Ui.Press("force/Toggle");
        Ui.Press("Footer/Execute");
        Assert.Equal("amount: '5x' is not a whole number", LastResult);

        Ui.Press("amount/Field");
        _host.PressKey(Key.End);
        _host.PressKey(Key.Backspace);
        Ui.Press("Footer/Execute");
        Assert.Equal("5 False True", LastResult);
    }

    [Fact]
    public void Selectors_pass_their_values_and_return_to_their_defaults()
    {
        _host.PressKey(Key.F2);
        Ui.Press("Content/Items");
        // The second round leaves the toggle alone and gets True, so the choice of the first round
        // was not kept.
        foreach (var (flips, expected) in new[] { (true, "5 False True"), (false, "5 True True") })
        {
            Ui.Press("Give/Head");
            Ui.Press("amount/Field");
            Ui.Type("5");
            if (flips) Ui.Press("force/Toggle");
            Ui.Press("Footer/Execute");
            Assert.Equal(expected, LastResult);
        }

        Ui.Press("Content/World");
        Ui.Press("Travel/Head");
        Ui.Press("town/Row/Choice");
        // The list shows "Town 2" but passes id2, as mapped by the helper; the season stays at its
        // default, Summer.
        Ui.Press("Content/Town 2");
        Ui.Press("Footer/Execute");
        Assert.Equal("id2 Summer", LastResult);
        Assert.Equal(
            [168.66f, 590.31f],
            Find.All<ScrollView>().Where(static view => view.Name == "List").Select(static view => MathF.Round(view.Viewport.Size.Y, 2)));
    }
}
