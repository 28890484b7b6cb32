/*
 * Covers text input at three levels: the entry dialog opened through the TextEntry service, a
 * TextField placed in a scene, and a Dropdown. Dialog tests open an entry, run a frame so that it
 * is built and focused, send keys or presses, and then read Status and Text from the returned
 * entry. That object stays readable after the dialog closes, and each Open returns a new one.
 * Field and dropdown tests also collect change events, to check how often listeners are called as
 * well as the final value.
 */
using System.Numerics;
using Korvex.Engine.Devices;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Ui;

public sealed class TextEntryTests
{
    [Fact]
    public void An_entry_accepts_typing_and_closes_on_Enter_Escape_or_an_outside_press()
    {
        using var test = new TestHost();
        var entry = test.Host.Services.TextEntry.Open(new TextEntryOptions("Anna", Placeholder: "Name", CharacterLimit: 8));
        Assert.Equal(TextEntryStatus.Visible, entry.Status);
        test.Run();
        // The initial text is fully selected, which is why typing "Berta" replaces "Anna" instead
        // of extending it.
        Assert.Equal((0, 4), (entry.SelectionStart, entry.SelectionLength));

        test.Ui.Type("Berta");
        Assert.Equal("Berta", entry.Text);
        entry.Text = "Clara";
        // Text set from code is in the entry at once, but the label shows it after a frame.
        test.Run();
        Assert.Equal("Clara", test.Ui.TextOf("Text entry/Card/Face/Well/View/Text"));
        test.Ui.Type(" the third\n");
        // "Clara" leaves three of the eight characters, so " th" fits and the rest is dropped. The
        // line break still arrives and closes the entry.
        Assert.Equal((TextEntryStatus.Done, "Clara th"), (entry.Status, entry.Text));
        test.Run();
        Assert.False(test.Ui.IsVisible("Text entry"));

        entry = test.Host.Services.TextEntry.Open(new TextEntryOptions(""));
        test.Run();
        test.Input.Hold(Key.Escape);
        test.Run();
        test.Input.Release(Key.Escape);
        Assert.Equal(TextEntryStatus.Canceled, entry.Status);

        entry = test.Host.Services.TextEntry.Open(new TextEntryOptions(""));
        test.Run();
        // This point near the window's corner is outside the dialog's card, so the press ends the
        // entry as LostFocus and not as Canceled.
        test.Input.Pointer = new Vector2(20, 20);
        test.Input.Hold(MouseButton.Left);
        test.Run();
        test.Input.Release(MouseButton.Left);
        test.Run();
        Assert.Equal(TextEntryStatus.LostFocus, entry.Status);
    }

    [Fact]
    public void An_entry_with_a_prompt_says_why_a_text_is_refused_until_the_text_changes()
    {
        using var test = new TestHost();
        var entry = test.Host.Services.TextEntry.Open(new TextEntryOptions(""));
        // The check returns the reason for a refusal, or null to accept the text.
        entry.Prompt = new TextEntryPrompt("Name", "At least two letters", static text => text.Length < 2 ? "Too short" : null);
        test.Run();
        Assert.Equal(("Name", "At least two letters"), (test.Ui.TextOf("Face/Title"), test.Ui.TextOf("Face/Rule")));

        test.Ui.Type("A\n");
        // Enter with one letter is refused: the entry stays open and shows the reason. The next
        // letter clears the message before anything is submitted again.
        Assert.Equal((TextEntryStatus.Visible, "Too short"), (entry.Status, test.Ui.TextOf("Face/Fault")));

        test.Ui.Type("d");
        Assert.Equal("", test.Ui.TextOf("Face/Fault"));
        test.Ui.Press("Face/OK");
        Assert.Equal((TextEntryStatus.Done, "Ad"), (entry.Status, entry.Text));
    }

    [Theory]
    [InlineData("OK", TextEntryStatus.Done)]
    [InlineData("Cancel", TextEntryStatus.Canceled)]
    public void An_entry_is_closed_with_the_mouse_and_keeps_the_focus_until_then(string button, TextEntryStatus status)
    {
        using var test = new TestHost();
        var entry = test.Host.Services.TextEntry.Open(new TextEntryOptions(""));
        test.Run();

        test.Ui.Type("An");
        // Takes the focus away as a click elsewhere in the UI might. The entry has to regain it
        // within the next frame and without selecting its text, or "na" would be lost or would
        // replace "An".
        EventSystem.Current.Select(null);
        test.Run();
        test.Ui.Type("na");
        test.Ui.Press("Text entry/Card/Face/" + button);

        Assert.Equal((status, "Anna"), (entry.Status, entry.Text));
    }

    [Theory]
    [InlineData(TextEntryKind.Number, "12")]
    [InlineData(TextEntryKind.Phone, "1 -2")]
    [InlineData(TextEntryKind.Email, "1a-é2")]
    public void An_entry_filters_characters_by_its_kind(TextEntryKind kind, string taken)
    {
        using var test = new TestHost();
        var entry = test.Host.Services.TextEntry.Open(new TextEntryOptions("", kind));
        test.Run();

        test.Ui.Type("1a -é2");

        Assert.Equal(taken, entry.Text);
    }

    [Fact]
    public void An_emoji_at_the_character_limit_is_left_out_instead_of_cut_in_half()
    {
        using var test = new TestHost();
        var entry = test.Host.Services.TextEntry.Open(new TextEntryOptions("", CharacterLimit: 3));
        test.Run();

        // The emoji takes two UTF-16 chars, so "ab" plus emoji is 4 with a limit of 3. Cutting at
        // 3 would leave half a surrogate pair, so the whole emoji goes. Setting Text from code
        // below follows the same rule.
        test.Ui.Type("ab\U0001F600");
        Assert.Equal("ab", entry.Text);

        entry.Text = "cd\U0001F600";
        Assert.Equal("cd", entry.Text);
    }

    [Fact]
    public void AltGr_types_a_letter_although_Windows_reports_it_as_Control_and_Alt()
    {
        using var test = new TestHost();
        var entry = test.Host.Services.TextEntry.Open(new TextEntryOptions(""));
        test.Run();

        // Control with A is the shortcut for selecting everything. With Alt held as well it must
        // not act as a shortcut, or the typed letter would be swallowed.
        foreach (var key in (ReadOnlySpan<Key>)[Key.LeftControl, Key.RightAlt, Key.A]) test.Input.Hold(key);
        test.Input.Type("\u0105");
        test.Run();

        Assert.Equal("\u0105", entry.Text);
    }

    [Fact]
    public void A_long_line_scrolls_with_its_caret_and_scrolls_back()
    {
        using var test = new TestHost();
        var entry = test.Host.Services.TextEntry.Open(new TextEntryOptions(""));
        test.Run();
        var label = Find.First<PlainLabel>()!;
        var start = label.Rectangle.AnchoredPosition.X;

        test.Ui.Type(new string('m', 80));
        // The label itself moves left to keep the caret in view. Once the text is short again, it
        // must return to its starting place and not stay scrolled out.
        Assert.True(label.Rectangle.AnchoredPosition.X < start - 500);

        entry.Text = "mm";
        test.Run(2);
        Assert.Equal(start, label.Rectangle.AnchoredPosition.X, 0.01f);
    }

    [Fact]
    public void A_field_edits_around_its_caret_and_selection()
    {
        var values = new List<string>();
        // Key below is a local function that hides the type of that name in expressions, so key
        // values are written as Input.Key.
        TextField? field = null;
        using var test = new TestHost(scene => field = scene.Add<TextField>(scene.Box(scene.Screen(), "Name", 0, 0, 400, 80)));
        field!.OnValueChanged.AddListener(values.Add);
        var ended = 0;
        field.OnEndEdit.AddListener(_ => ended++);

        test.Ui.Press("Name");
        test.Ui.Type("road");
        Key(Input.Key.Left);
        Key(Input.Key.Left);
        Key(Input.Key.Backspace);
        test.Input.Hold(Input.Key.LeftShift);
        Key(Input.Key.End);
        test.Input.Release(Input.Key.LeftShift);
        test.Ui.Type("iver");
        // Two steps left put the caret between "ro" and "ad", and Backspace removes the "o". Shift
        // with End then selects "ad", which "iver" replaces. Each typed string raises one event,
        // not one per letter.
        Assert.Equal(["road", "rad", "river"], values);

        test.Input.Hold(Input.Key.LeftControl);
        Key(Input.Key.A);
        Key(Input.Key.X);
        Key(Input.Key.V);
        Key(Input.Key.V);
        test.Input.Release(Input.Key.LeftControl);
        // Cutting empties the field and two pastes of "river" give ten characters, with the caret
        // behind the last one.
        Assert.Equal(("riverriver", 10), (field.Text, field.CaretPosition));

        field.EndEditing();
        // The second call must do nothing, so OnEndEdit is counted once, and the "x" typed
        // afterwards reaches no field.
        field.EndEditing();
        test.Ui.Type("x");
        Assert.Equal((1, "riverriver"), (ended, field.Text));

        void Key(Key key)
        {
            // Press and release get a frame each, so that the same key sent twice in a row counts
            // as two presses.
            test.Input.Hold(key);
            test.Run();
            test.Input.Release(key);
            test.Run();
        }
    }

    [Fact]
    public void A_dropdown_opens_chooses_and_closes_on_a_press_elsewhere()
    {
        Dropdown? maps = null;
        using var test = new TestHost(scene =>
        {
            var box = scene.Box(scene.Screen(), "Map", 0, 200, 300, 60);
            var list = scene.Box(box, "List", 0, -200, 300, 300);
            scene.Add<VerticalLayout>(list);
            var row = scene.Box(list, "Row", 0, 0, 300, 60);
            scene.Add<Button>(row);
            scene.Add<PlainLabel>(scene.Create("Text", row, new RectTransform()));
            maps = scene.Add<Dropdown>(box);
            (maps.List, maps.Row) = (list, row);
        });
        var chosen = new List<int>();
        // Listening starts before the options are added, so the single event expected later also
        // proves that adding options raises none.
        maps!.OnValueChanged.AddListener(chosen.Add);
        maps.AddOptions(["Island", "Valley", "Harbour"]);

        test.Ui.Press("Map");
        var valley = maps.List!.Children.Single(c => test.Ui.TextOf("List") != "" && c.GetComponentInChildren<Label>()?.Text == "Valley");
        // Ui.Press finds its target by name, so the row found by its label gets a name of its own
        // first.
        valley.Name = "Second";
        test.Ui.Press("Second");
        Assert.Equal((1, false), (Assert.Single(chosen), maps.IsOpen));

        test.Ui.Press("Map");
        Assert.True(maps.IsOpen);
        test.Input.Pointer = new Vector2(20, 20);
        test.Input.Hold(MouseButton.Left);
        test.Run();
        // The button is still held here: the list closes on the press and does not wait for the
        // release.
        Assert.False(maps.IsOpen);

        maps.ClearOptions();
        // Clearing sets the value back to 0 without an event, so the count remains at the one
        // earlier choice.
        Assert.Equal((0, 1), (maps.Value, chosen.Count));
    }
}
