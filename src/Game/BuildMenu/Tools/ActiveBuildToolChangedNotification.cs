namespace Korvex.Vantor.Core.BuildTools.Notifications;

/// <summary>The player selected another tool or deselected the active one.</summary>
public readonly record struct ActiveBuildToolChangedNotification : INotification;
