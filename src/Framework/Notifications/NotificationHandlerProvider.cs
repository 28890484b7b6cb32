/*
 * Keeps a dictionary from key to bus and controls the lifetime of each bus. Creating adds a bus
 * under a free key, lookups return it, and destroying removes it and shuts it down. The class is
 * nested in the bus class because it uses that class's private Dispose and _enabled.
 */
using Korvex.Library.Logging;

namespace Korvex.Library.Component.Notification;

public partial class NotificationHandler
{
    /// <summary>Keeps one bus for each key; the game's keys are its service scopes.</summary>
    public class NotificationHandlerProvider<TGameAreaEnumType>
        where TGameAreaEnumType : notnull
    {
        private readonly Dictionary<TGameAreaEnumType, NotificationHandler> _notificationHandlersByArea = [];
        private readonly ILogger _logger;

        public NotificationHandlerProvider(ILogger logger) => _logger = logger;

        /// <summary>The key of the bus created last.</summary>
        public TGameAreaEnumType? CurrentGameArea { get; private set; }

        public NotificationHandler? GetNotificationHandler(TGameAreaEnumType area, bool suppressNotFoundError = false)
        {
            if (_notificationHandlersByArea.TryGetValue(area, out var handler)) return handler;

            if (!suppressNotFoundError)
            {
                _logger.Error("Tried to get the notification handler for the '{0}' area, but no handler exists.", area);
            }

            return null;
        }

        public void CreateNotificationHandler(TGameAreaEnumType area, IThreadRunner? threadRunner = null)
        {
            // The new bus is built before the key is tested. On a duplicate it is dropped, the
            // existing bus stays, and CurrentGameArea keeps its value.
            if (!_notificationHandlersByArea.TryAdd(area, new NotificationHandler(_logger, threadRunner)))
            {
                throw new InvalidOperationException(
                    $"Tried to create a notification handler for the '{area}' area, but one already exists.");
            }

            CurrentGameArea = area;
        }

        public void DestroyNotificationHandler(TGameAreaEnumType area)
        {
            if (!_notificationHandlersByArea.Remove(area, out var handler))
            {
                throw new InvalidOperationException(
                    $"Tried to destroy the notification handler for the '{area}' area, but no handler exists.");
            }

            // Empties the handler lists and disables the bus, so publish actions that callers
            // still hold do nothing.
            handler.Dispose();
        }

        /// <summary>Permanently disables all buses; later notifications are dropped.</summary>
        public void DisableAllNotificationHandlers()
        {
            // Publishing tests this flag first. The buses stay registered, so lookups still return
            // them and their keys stay taken until destroyed.
            foreach (var handler in _notificationHandlersByArea.Values) handler._enabled = false;
        }
    }
}
