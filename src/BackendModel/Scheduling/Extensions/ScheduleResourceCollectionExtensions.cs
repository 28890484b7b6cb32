/*
 * Tells whether an event carries a given balancing resource by comparing GUIDs; resources of
 * another type are skipped, and a null or empty list gives false.
 */
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Model;

namespace Nimbral.Common.Scheduling.Extensions;

/// <summary>Queries on an event's resources.</summary>
public static class ScheduleResourceCollectionExtensions
{
    public static bool HasBalancingResource(this ScheduleResourceCollectionDto collection, ResourceId resourceId) =>
        collection.Resources?.Exists(
            resource => resource is BalancingScheduleResourceDto balancing
                && balancing.ResourceRef.Guid == resourceId.Guid) ?? false;
}
