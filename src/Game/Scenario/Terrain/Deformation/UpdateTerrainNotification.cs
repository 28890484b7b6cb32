using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Core.Scenario.Notifications;

/// <summary>Requests that the terrain modifiers are pressed into the ground again.</summary>
public readonly record struct UpdateTerrainNotification : INotification;
