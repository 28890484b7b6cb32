namespace Korvex.Vantor.Global.Errors.Services;

/// <summary>Shows non-fatal errors to the player as toasts, one at a time.</summary>
public interface IErrorsService : IService
{
    /// <param name="message">The headline.</param>
    /// <param name="description">The detail text.</param>
    /// <param name="exception">The cause; players see its type.</param>
    /// <param name="onShown">Called after the toast is hidden.</param>
    /// <param name="showDuration">Seconds.</param>
    void ShowToast(
        string message, string? description = null, Exception? exception = null, Action? onShown = null, float showDuration = 5);

    /// <summary>Shows news that is not an error in the same place.</summary>
    void ShowNotice(string message, string? description = null, float showDuration = 5);

    void RemoveNextErrorToast();
}
