using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Comes on the application's bus when an area, or the application itself, stands with its screen.</summary>
public readonly record struct ContextFinishedLoadingNotification : INotification;
