/*
 * Passes its constructor arguments on to the framework's helper by position, so their order must
 * match the base constructor's, and replaces only the logger.
 */
using Korvex.Engine.Devices;

namespace Korvex.Vantor.Utilities;

/// <summary>The framework's text entry helper, writing to the game's log.</summary>
public sealed class TouchKeyboardHelper(
    Label? targetTextField = null, Action<string>? onCompletion = null, Action? onHide = null, Action? onCancellation = null,
    int maxLength = int.MaxValue, string text = "", TextEntryKind type = TextEntryKind.Default, bool autoCorrect = false,
    bool multiline = false, bool secure = false, bool alert = false, string placeholder = "")
    : Quendel.UI.Utilities.TouchKeyboardHelper(
        targetTextField, onCompletion, onHide, onCancellation, maxLength, text, type, autoCorrect, multiline, secure, alert, placeholder)
{
    /// <summary>
    /// An initializer runs before the base constructor, so the logger is already set if that
    /// constructor reads it.
    /// </summary>
    protected override ILogger Logger { get; } = LoggerProvider.Get<TouchKeyboardHelper>();
}
