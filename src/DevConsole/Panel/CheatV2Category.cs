/*
 * Connects one category toggle to a button area that the categories share. When the toggle
 * changes, ToggleCategory empties the area and, if the toggle is on, creates a button per command.
 * Those buttons call back here to fold their siblings' forms and to pass results on to the
 * controller. Init must run before the first change, since it supplies the commands, the area and
 * the controller.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon;

/// <summary>A category toggle of the button panel. While it is on, the shared button area holds its commands.</summary>
public sealed class CheatV2Category : Component
{
    [Authored] private Label _categoryLabel = null!;
    [Authored] private CheatV2Button _buttonTemplate = null!;
    [Authored] private Toggle _toggle = null!;
    private readonly List<CheatV2Button> _buttons = [];
    private List<CheatV2CheatInfo> _listOfCheats = [];
    private SceneObject _buttonParentList = null!;
    private CheatV2UiController _parentController = null!;

    public void Init(
        string label, List<CheatV2CheatInfo> listOfCheats, SceneObject buttonParentList, ToggleGroup toggleGroup,
        CheatV2UiController parentController)
    {
        Name = label;
        _categoryLabel.Text = label;
        _listOfCheats = listOfCheats;
        _buttonParentList = buttonParentList;
        _toggle.Group = toggleGroup;
        _parentController = parentController;
    }

    public void ToggleCategory()
    {
        // Runs for both states and also removes buttons that another category put there. The list
        // is cleared with it, or CloseOtherCheatButtons would reach buttons already destroyed.
        _buttonParentList.DestroyChildren();
        _buttons.Clear();
        _parentController.ShowHint(!_toggle.IsOn || _listOfCheats.Count == 0);
        if (!_toggle.IsOn) return;

        foreach (var cheat in _listOfCheats)
        {
            var button = Templates.Instantiate(_buttonTemplate, _buttonParentList);
            _buttons.Add(button);
            button.InitCheatButton(cheat, this, _parentController);
        }
    }

    public void CloseOtherCheatButtons(CheatV2Button triggeredButton)
    {
        foreach (var button in _buttons)
            if (button != triggeredButton)
                button.DisableSelectorList();
    }

    public void ShowCheatResult(string stackTrace) => _parentController.ShowCheatResult(stackTrace);
}
