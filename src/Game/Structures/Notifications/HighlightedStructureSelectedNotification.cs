namespace Korvex.Vantor.Core.Structures.Notifications;

/// <summary>The player tapped a structure: its card opens, and the camera moves to it.</summary>
public readonly record struct HighlightedStructureSelectedNotification : INotification;

/// <summary>The card of the highlighted structure has closed.</summary>
public readonly record struct StructureCardClosedNotification : INotification;
