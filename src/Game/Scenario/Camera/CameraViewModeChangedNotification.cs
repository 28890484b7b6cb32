using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Core.Cameras.Notifications;

/// <summary>The way of looking was set, even to what it was before. The new one is read from the camera's reader.</summary>
public readonly record struct CameraViewModeChangedNotification(bool IsChangeSmooth) : INotification;
