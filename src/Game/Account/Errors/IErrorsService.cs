using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.Global.Errors.Services;

/// <summary>Tells the player about failures that do not stop the game, one after the other.</summary>
public interface IErrorsService : IService
{
    /// <param name="message">The headline.</param>
    /// <param name="description">Further words.</param>
    /// <param name="exception">The cause; players see its type.</param>
    /// <param name="onShown">Called when the message has gone again.</param>
    /// <param name="showDuration">Seconds.</param>
    void ShowToast(
        string message, string? description = null, Exception? exception = null, Action? onShown = null, float showDuration = 5);

    void RemoveNextErrorToast();
}
