using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Shared.ReferenceGetters;

/// <summary>Supplies the resources that a list manager shows. The manager creates its getter and calls it once.</summary>
public interface IReferenceGetter<TReference>
{
    IReadOnlyList<TReference> GetAllRefs();
}

/// <summary>Every balancing resource of one type, in the store's order.</summary>
public sealed class BalancingReferenceGetter<TResource> : IReferenceGetter<ResourceRef<TResource>>
    where TResource : AbstractResource
{
    public IReadOnlyList<ResourceRef<TResource>> GetAllRefs() => Balancing.GetAllRefs<TResource>();
}

/// <summary>The road types, without the ones that are configured as hidden.</summary>
public sealed class RoadResourceReferenceGetter : IReferenceGetter<ResourceRef<RoadResource>>
{
    private List<ResourceRef<RoadResource>>? _filteredResources;

    public IReadOnlyList<ResourceRef<RoadResource>> GetAllRefs()
    {
        if (_filteredResources is not null) return _filteredResources;
        var config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>();
        var hidden = config.RoadGuidsToHideFromInventory.Select(Guid.Parse).ToHashSet();
        return _filteredResources = [.. Balancing.GetAllRefs<RoadResource>().Where(road => !hidden.Contains(road.Guid))];
    }
}
