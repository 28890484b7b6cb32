namespace Korvex.Vantor.Global.Errors.Data;

/// <summary>An error message shown to the player as a toast.</summary>
/// <param name="ShowDuration">Seconds for which the toast is fully visible.</param>
/// <param name="Callback">Called after the toast is hidden.</param>
/// <param name="IsNotice">News that is not an error.</param>
public readonly record struct ErrorToastData(
    string Message, string? Description, Exception? Exception, float ShowDuration, Action? Callback, bool IsNotice = false);
