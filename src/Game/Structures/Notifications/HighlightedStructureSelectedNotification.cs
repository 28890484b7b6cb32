namespace Korvex.Vantor.Core.Structures.Notifications;

/// <summary>The player chose the highlighted structure.</summary>
public readonly record struct HighlightedStructureSelectedNotification : INotification;
