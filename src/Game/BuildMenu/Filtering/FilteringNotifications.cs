using Korvex.Library.Component.Notification;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Filtering.Notifications;

/// <summary>All filtering notifications come on the application's bus.</summary>
public readonly record struct TagAddedToFilterNotification(ResourceRef<AbstractTagResource> TagResourceRef) : INotification;

/// <inheritdoc cref="TagAddedToFilterNotification"/>
public readonly record struct TagRemovedFromFilterNotification(ResourceRef<AbstractTagResource> TagResourceRef) : INotification;

/// <summary>No more tags can be added, or they can again.</summary>
public readonly record struct FilterMaxLimitStateChangedNotification : INotification;

/// <summary>No tag is active any more.</summary>
public readonly record struct ActiveFiltersResetNotification : INotification;

/// <summary>The list of structures that pass is a new one.</summary>
public readonly record struct FilteredStructuresUpdated : INotification;
