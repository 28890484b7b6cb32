using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Structures.Config;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Configs;

/// <summary>Gives features their tuning values (<c>*GlobalConfig.asset</c>), and roads and structures their looks.</summary>
public interface IConfigDataReader : IDataReader
{
    /// <summary>There is one asset per type; throws when it is missing.</summary>
    T GetGlobalConfig<T>()
        where T : DataAsset;

    /// <summary>Returns the asset as an interface that it implements.</summary>
    TReturnType GetGlobalConfig<TConfig, TReturnType>()
        where TConfig : DataAsset, TReturnType;

    /// <summary>If a resource is registered twice, the first config wins.</summary>
    void RegisterConfig(IResourceRefConfig config, Guid guid);

    /// <summary>Logs an error and returns null when the resource has none.</summary>
    RoadConfig? GetRoadConfig(ResourceRef<RoadResource> resourceRef);

    /// <inheritdoc cref="GetRoadConfig"/>
    StructureConfig? GetStructureConfig(ResourceRef<StructureResource> resourceRef);

    /// <summary>The resource to which a registered configuration belongs.</summary>
    ResourceRef<T> GetResourceRef<T>(IResourceRefConfig config)
        where T : class, IAbstractResource;
}
