/*
 * Couples a text entry session to a label through a routine that copies the text each frame while
 * the entry is visible. When the entry ends by itself, the routine calls the completion or the
 * cancellation callback and then Close, which calls the hide callback. An outside call of Close
 * stops the routine first, so neither of the other two runs.
 */
using System.Collections;
using Korvex.Engine;
using Korvex.Engine.Devices;
using Korvex.Engine.Ui;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.UI.Utilities;

/// <summary>
/// Opens the text entry overlay and mirrors what is typed into a label, from construction until the player confirms or
/// cancels, or until <see cref="Close"/>.
/// </summary>
public class TouchKeyboardHelper
{
    private readonly Label? _targetTextField;
    private readonly Action<string>? _onCompletion;
    private readonly Action? _onHide;
    private readonly Action? _onCancellation;
    private readonly TextEntrySession _keyboard;
    private readonly IRoutineRunner _routineRunner;
    private RoutineHandle? _updateRoutine;

    public TouchKeyboardHelper(
        Label? targetTextField = null, Action<string>? onCompletion = null, Action? onHide = null, Action? onCancellation = null,
        int maxLength = int.MaxValue, string text = "", TextEntryKind type = TextEntryKind.Default, bool autoCorrect = false,
        bool multiline = false, bool secure = false, bool alert = false, string placeholder = "")
    {
        _targetTextField = targetTextField;
        _onCompletion = onCompletion;
        _onHide = onHide;
        _onCancellation = onCancellation;
        _keyboard = Machine.TextEntry.Open(
            new TextEntryOptions(text, type, autoCorrect, multiline, secure, alert, placeholder, maxLength));
        // Selects the whole initial text, so that typing replaces it.
        _keyboard.SelectionStart = 0;
        _keyboard.SelectionLength = text.Length;
        // This class is not a component, so it borrows a runner for its routine.
        _routineRunner = QuendelContainer.Get<IRoutineRunner>();
        _updateRoutine = _routineRunner.StartRoutine(UpdateKeyboard());
    }

    public string Text
    {
        get => _keyboard.Text;
        set
        {
            _keyboard.Text = value;
            // Updates the label at once instead of at the routine's next pass.
            UpdateText();
        }
    }

    /// <inheritdoc cref="TextEntrySession.Prompt"/>
    public TextEntryPrompt? Prompt
    {
        get => _keyboard.Prompt;
        init => _keyboard.Prompt = value;
    }

    public bool Active => _keyboard.Status == TextEntryStatus.Visible;

    protected virtual ILogger Logger => QuendelLogger.Instance;

    public void UpdateText()
    {
        // Assigns only a changed text, since this runs every frame, and skips a missing label so
        // that the entry also works without one.
        if (!EngineObject.IsMissing(_targetTextField) && _targetTextField.Text != _keyboard.Text) _targetTextField.Text = _keyboard.Text;
    }

    /// <summary>Closes the entry and calls only the hide callback.</summary>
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

        Logger.Info("TouchKeyboardHelper.UpdateKeyboard Keyboard deactivated with state:'{0}'", _keyboard.Status);
        // Any end other than Done counts as a cancellation. The callback runs before Close, so the
        // result arrives before the hide notification.
        if (_keyboard.Status == TextEntryStatus.Done) _onCompletion?.Invoke(_keyboard.Text);
        else _onCancellation?.Invoke();
        Close();
    }
}
