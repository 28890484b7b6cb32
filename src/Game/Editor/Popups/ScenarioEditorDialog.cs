using Korvex.Vantor.ScenarioEditor.UI.FilePanel;

namespace Korvex.Vantor.ScenarioEditor.UI;

/// <summary>The editor's modal dialog with one or two buttons. Escape and Enter press the cancel button, or the only one.</summary>
public sealed class ScenarioEditorDialog : Component
{
    [Authored] private SceneObject _panel = null!;
    [Authored] private Label _title = null!;
    [Authored] private Label _message = null!;
    [Authored] private Button _okButton = null!;
    [Authored] private Label _okLabel = null!;
    [Authored] private Button _cancelButton = null!;
    [Authored] private Label _cancelLabel = null!;

    private TaskCompletionSource<bool>? _answer;

    /// <summary>A dialog that is still open is cancelled.</summary>
    public Task<bool> Show(string title, string message, string ok, string cancel)
    {
        Answer(false);
        _title.Text = title;
        _message.Text = message;
        _okLabel.Text = ok;
        _cancelLabel.Text = cancel;
        _cancelButton.Owner.SetActive(cancel.Length > 0);
        _okButton.Cancels = cancel.Length == 0;
        _panel.SetActive(true);
        (cancel.Length > 0 ? _cancelButton : _okButton).Select();
        _answer = new TaskCompletionSource<bool>();
        return _answer.Task;
    }

    /// <summary>Bound to both buttons.</summary>
    public void Answer(bool isOk)
    {
        var answer = _answer;
        _answer = null;
        _panel.SetActive(false);
        Find.First<ScenarioEditorNamePopup>()?.FocusField();
        answer?.SetResult(isOk);
    }
}
