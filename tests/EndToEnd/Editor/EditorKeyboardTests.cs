using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Testing;
using Korvex.Vantor.ScenarioEditor.UI.FilePanel;

namespace Korvex.Vantor.EndToEnd.Editor;

public sealed class EditorKeyboardTests : IDisposable
{
    private readonly MakerSession _maker = new();

    public EditorKeyboardTests() => _maker.Open("Hilltop");

    private IUiDriver Ui => _maker.Ui;

    public void Dispose() => _maker.Dispose();

    [Fact]
    public void A_refused_name_is_corrected_without_the_mouse()
    {
        Ui.Press("FilePanel/SaveAs");
        Ui.Type("a/b\n");
        Assert.Equal("Invalid Name", Ui.TextOf("Dialog/Panel/Card/Title"));
        PressShortcuts();
        Assert.True(Ui.IsVisible("Dialog/Panel"));

        _maker.PressKey(Key.Enter);
        Assert.False(Ui.IsVisible("Dialog/Panel"));
        Ui.Type("Winter\n");
        _maker.WaitForEditor();

        Assert.Equal("Hilltop Winter", Ui.TextOf("Scenario/Names").Trim());
        Assert.Empty(_maker.Host.Log.Errors);
    }

    [Fact]
    public void Shortcuts_rest_behind_a_popup_and_escape_closes_its_list_first()
    {
        PressOpen();
        PressShortcuts();
        Ui.Press("OpenMap/Card/Map");
        _maker.PressKey(Key.Escape);
        Assert.Equal((false, true), (Find.First<Dropdown>()!.IsOpen, Ui.IsVisible("Popups/OpenMap")));

        _maker.PressKey(Key.Escape);
        Assert.False(Ui.IsVisible("Popups/OpenMap"));
        Assert.False(Ui.IsVisible("Diorama") || Ui.IsVisible("Inventory"));
        _maker.PressKey(Key.R);
        Assert.True(Ui.IsVisible("Inventory"));

        PressOpen();
        MakerSession.Select(Find.First<ScenarioEditorOpenMapPopup>()!.GetComponentInChildren<Dropdown>()!, "Harbour");
        _maker.PressKey(Key.Enter);
        _maker.WaitForEditor();
        Assert.Equal("Harbour Master", Ui.TextOf("Scenario/Names").Trim());
    }

    [Fact]
    public void Keys_reach_only_the_console_while_it_is_open()
    {
        PressOpen();
        Assert.NotEmpty(_maker.Host.TypeCommand("ShowBuildInformation"));
        _maker.PressKey(Key.Escape);
        Assert.True(Ui.IsVisible("Popups/OpenMap"));
        _maker.PressKey(Key.Escape);
        Assert.False(Ui.IsVisible("Popups/OpenMap"));

        _maker.PressKey(Key.F2);
        PressShortcuts();
        _maker.PressKey(Key.F2);
        _maker.PressKey(Key.R);
        Assert.True(Ui.IsVisible("Inventory"));
    }

    private void PressShortcuts()
    {
        _maker.PressKey(Key.V);
        _maker.PressKey(Key.R);
        PressOpen();
        Assert.False(Ui.IsVisible("Diorama") || Ui.IsVisible("Inventory"));
    }

    private void PressOpen()
    {
        _maker.Host.Input.Hold(Key.LeftControl);
        _maker.PressKey(Key.O);
        _maker.Host.Input.Release(Key.LeftControl);
    }
}
