using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Core.BuildTools.Notifications;

/// <summary>The player took another tool or put the last one away.</summary>
public readonly record struct ActiveBuildToolChangedNotification : INotification;
