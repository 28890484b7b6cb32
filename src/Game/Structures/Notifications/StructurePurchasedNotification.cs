using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Core.Structures.Notifications;

/// <summary>The player bought this kind of structure. Published by the inventory on the application bus.</summary>
public readonly record struct StructurePurchasedNotification(ResourceRef<StructureResource> StructureResourceRef) : INotification;
