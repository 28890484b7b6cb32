using Korvex.Library.Component.Notification;
using Korvex.Vantor.Global.Filtering.Data.FilterDefinition;

namespace Korvex.Vantor.Core.ChallengeRequirements.Notifications;

/// <summary>Another custom filter, or none, is in place. Comes on the application's bus.</summary>
public readonly record struct CustomFilterStatusChangedNotification(
    StructureFilterDefinition? PreviousFilter, string? PreviousFilterName, bool CustomFilterWasCleared) : INotification;
