using System.Collections;
using Korvex.Engine;
using Korvex.Engine.Devices;
using Korvex.Engine.Ui;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Vantor.System.Logging;

namespace Korvex.Vantor.Utilities;

/// <summary>
/// Lets the player type a text into a label: open from its construction until the player confirms or leaves, or until
/// <see cref="Close"/>.
/// </summary>
public sealed class TouchKeyboardHelper
{
    private static readonly ILogger _logger = LoggerProvider.Get<TouchKeyboardHelper>();

    private readonly Label? _targetTextField;
    private readonly Action<string>? _onCompletion;
    private readonly Action? _onHide;
    private readonly Action? _onCancellation;
    private readonly TextEntrySession _keyboard;
    private readonly IRoutineRunner _routineRunner;
    private RoutineHandle? _updateRoutine;

    /// <param name="targetTextField">Shows the text while it is typed.</param>
    /// <param name="onCompletion">Takes the text that the player confirmed.</param>
    /// <param name="onHide">Called when it closes, however it ended.</param>
    /// <param name="onCancellation">Called when the player leaves without confirming.</param>
    /// <param name="maxLength">In characters.</param>
    /// <param name="text">What stands there at first, selected.</param>
    /// <param name="type">The characters that are expected.</param>
    /// <param name="autoCorrect">Corrects spelling.</param>
    /// <param name="multiline">Allows line breaks.</param>
    /// <param name="secure">Hides the characters.</param>
    /// <param name="alert">Shows the entry as an alert.</param>
    /// <param name="placeholder">Stands there while the text is empty.</param>
    public TouchKeyboardHelper(
        Label? targetTextField = null, Action<string>? onCompletion = null, Action? onHide = null, Action? onCancellation = null,
        int maxLength = int.MaxValue, string text = "", TextEntryKind type = TextEntryKind.Default, bool autoCorrect = false,
        bool multiline = false, bool secure = false, bool alert = false, string placeholder = "")
    {
        _targetTextField = targetTextField;
        _onCompletion = onCompletion;
        _onHide = onHide;
        _onCancellation = onCancellation;
        _keyboard = EngineHost.Current.Services.TextEntry.Open(
            new TextEntryOptions(text, type, autoCorrect, multiline, secure, alert, placeholder, maxLength));
        _keyboard.SelectionStart = 0;
        _keyboard.SelectionLength = text.Length;
        _routineRunner = QuendelContainer.Get<IRoutineRunner>();
        _updateRoutine = _routineRunner.StartRoutine(UpdateKeyboard());
    }

    public string Text
    {
        get => _keyboard.Text;
        set
        {
            _keyboard.Text = value;
            UpdateText();
        }
    }

    public bool Active => _keyboard.Status == TextEntryStatus.Visible;

    public void UpdateText()
    {
        if (!EngineObject.IsMissing(_targetTextField) && _targetTextField.Text != _keyboard.Text) _targetTextField.Text = _keyboard.Text;
    }

    /// <summary>Ends it without a word about the text.</summary>
    public void Close()
    {
        _keyboard.Close(TextEntryStatus.Canceled);
        if (_updateRoutine is not null)
        {
            _routineRunner.StopRoutine(_updateRoutine);
            _updateRoutine = null;
        }

        _onHide?.Invoke();
    }

    private IEnumerator UpdateKeyboard()
    {
        while (Active)
        {
            UpdateText();
            yield return null;
        }

        _logger.Info("TouchKeyboardHelper.UpdateKeyboard Keyboard deactivated with state:'{0}'", _keyboard.Status);
        if (_keyboard.Status == TextEntryStatus.Done) _onCompletion?.Invoke(_keyboard.Text);
        else _onCancellation?.Invoke();
        Close();
    }
}
