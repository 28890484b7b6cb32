using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;

namespace Korvex.Vantor.Core.ChallengeRequirements.Notifications;

/// <summary>The custom filter was set or cleared. Published on the application bus.</summary>
public readonly record struct CustomFilterStatusChangedNotification(
    StructureFilterDefinition? PreviousFilter, string? PreviousFilterName, bool CustomFilterWasCleared) : INotification;
