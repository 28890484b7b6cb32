namespace Korvex.Vantor.Core.Bulldozing.Notifications;

/// <summary>A stroke of the bulldozer began. Like all notifications here, it is published on the Core bus.</summary>
public readonly record struct BeginBulldozeAroundNotification : INotification;

/// <summary>The bulldozer's brush moved; the reader has its position.</summary>
public readonly record struct UpdateBulldozeAroundNotification : INotification;

/// <summary>The stroke ended.</summary>
public readonly record struct EndBulldozeAroundNotification : INotification;
