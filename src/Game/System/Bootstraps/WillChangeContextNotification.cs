using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Comes on the application's bus before the player is taken to another area.</summary>
public readonly record struct WillChangeContextNotification(GameArea GameArea) : INotification;
