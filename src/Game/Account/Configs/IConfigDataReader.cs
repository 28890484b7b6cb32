using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Global.Configs;

/// <summary>The one place where code fetches the game's tuning assets.</summary>
public interface IConfigDataReader : IDataReader
{
    /// <summary>There is one asset of each type; a type without one is an error.</summary>
    T GetGlobalConfig<T>()
        where T : DataAsset;

    /// <summary>The same through an interface that the asset implements.</summary>
    TReturnType GetGlobalConfig<TConfig, TReturnType>()
        where TConfig : DataAsset, TReturnType;

    /// <summary>Of two configurations of one resource the first stays.</summary>
    void RegisterConfig(IResourceRefConfig config, Guid guid);

    /// <summary>Null, with an error line, when the resource has none.</summary>
    RoadConfig? GetRoadConfig(ResourceRef<RoadResource> resourceRef);

    /// <inheritdoc cref="GetRoadConfig"/>
    StructureConfig? GetStructureConfig(ResourceRef<StructureResource> resourceRef);

    /// <summary>The resource to which a registered configuration belongs.</summary>
    ResourceRef<T> GetResourceRef<T>(IResourceRefConfig config)
        where T : class, IAbstractResource;
}
