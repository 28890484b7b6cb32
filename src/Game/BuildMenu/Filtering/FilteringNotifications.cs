using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Notifications;

/// <summary>All filtering notifications are published on the application bus.</summary>
public readonly record struct TagAddedToFilterNotification(ResourceRef<AbstractTagResource> TagResourceRef) : INotification;

/// <inheritdoc cref="TagAddedToFilterNotification"/>
public readonly record struct TagRemovedFromFilterNotification(ResourceRef<AbstractTagResource> TagResourceRef) : INotification;

/// <summary>The tag limit was reached or is no longer reached.</summary>
public readonly record struct FilterMaxLimitStateChangedNotification : INotification;

/// <summary>No tag is active any more.</summary>
public readonly record struct ActiveFiltersResetNotification : INotification;

/// <summary>The filtered structure list was rebuilt.</summary>
public readonly record struct FilteredStructuresUpdated : INotification;
