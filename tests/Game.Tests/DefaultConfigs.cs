/*
 * Answers the lookup of a global config by a single type and throws NotSupportedException from the
 * other members, so a test that strays into other balancing fails at the call.
 */
using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Meta.Challenges.Config;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Tests;

/// <summary>Provides only a default challenges config.</summary>
public sealed class DefaultConfigs : IConfigDataReader
{
    /// <summary>
    /// Creates a new instance on each call, so changes to one result do not show in the next.
    /// Another config type yields null, which the null-forgiving operator hides from the compiler,
    /// and a caller that dereferences it fails there.
    /// </summary>
    public T GetGlobalConfig<T>()
        where T : DataAsset =>
        typeof(T) == typeof(ChallengesGlobalConfig) ? Activator.CreateInstance<T>() : null!;

    public TReturnType GetGlobalConfig<TConfig, TReturnType>()
        where TConfig : DataAsset, TReturnType =>
        throw new NotSupportedException();

    public void RegisterConfig(IResourceRefConfig config, Guid guid) => throw new NotSupportedException();

    public RoadConfig? GetRoadConfig(ResourceRef<RoadResource> resourceRef) => throw new NotSupportedException();

    public StructureConfig? GetStructureConfig(ResourceRef<StructureResource> resourceRef) => throw new NotSupportedException();

    public ResourceRef<T> GetResourceRef<T>(IResourceRefConfig config)
        where T : class, IAbstractResource =>
        throw new NotSupportedException();
}
