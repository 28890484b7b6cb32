using Korvex.Vantor.ScenarioEditor.UI.FilePanel;

namespace Korvex.Vantor.ScenarioEditor.UI;

/// <summary>
/// The editor's modal dialog with one or two buttons. Escape and Enter press the cancel button, or the only one, which is highlighted.
/// </summary>
public sealed class ScenarioEditorDialog : Component
{
    [Authored] private SceneObject _panel = null!;
    [Authored] private Label _title = null!;
    [Authored] private Label _message = null!;
    [Authored] private Button _okButton = null!;
    [Authored] private Label _okLabel = null!;
    [Authored] private Image _okFace = null!;
    [Authored] private Image _okUnder = null!;
    [Authored] private Button _cancelButton = null!;
    [Authored] private Label _cancelLabel = null!;
    [Authored] private Image _cancelFace = null!;
    [Authored] private Image _cancelUnder = null!;

    private TaskCompletionSource<bool>? _answer;
    private bool _isQuestion;

    /// <summary>A dialog that is still open is cancelled.</summary>
    public Task<bool> Show(string title, string message, string ok, string cancel)
    {
        Answer(false);
        _title.Text = title;
        _message.Text = message;
        _okLabel.Text = ok;
        _cancelLabel.Text = cancel;
        var isQuestion = cancel.Length > 0;
        if (_isQuestion != isQuestion) SwapLooks();
        _isQuestion = isQuestion;
        _cancelButton.Owner.SetActive(isQuestion);
        _okButton.Cancels = !isQuestion;
        _panel.SetActive(true);
        (isQuestion ? _cancelButton : _okButton).Select();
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

    private void SwapLooks()
    {
        (_okFace.Color, _cancelFace.Color) = (_cancelFace.Color, _okFace.Color);
        (_okUnder.Sprite, _cancelUnder.Sprite) = (_cancelUnder.Sprite, _okUnder.Sprite);
        (_okLabel.Color, _cancelLabel.Color) = (_cancelLabel.Color, _okLabel.Color);
    }
}
