namespace Korvex.Vantor.Core.Cameras.Notifications;

/// <summary>The view mode was set, possibly to the same value. Read the new mode from the camera reader.</summary>
public readonly record struct CameraViewModeChangedNotification(bool IsChangeSmooth) : INotification;
