namespace Korvex.Vantor.Global.Errors.Data;

/// <summary>A failure that the player is told about.</summary>
/// <param name="ShowDuration">The seconds for which it stays fully visible.</param>
/// <param name="Callback">Called when it has gone.</param>
public readonly record struct ErrorToastData(
    string Message, string? Description, Exception? Exception, float ShowDuration, Action? Callback);
