namespace Korvex.Vantor.Core.Scenario.Notifications;

/// <summary>Requests that the terrain modifiers be stamped into the height maps again.</summary>
public readonly record struct UpdateTerrainNotification : INotification;
