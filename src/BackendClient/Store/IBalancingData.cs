using Nimbral.Common.Balancing.Model;

namespace Korvex.Nimbral.Libs.Core.Balancing;

/// <summary>All balancing resources of a running game, found by id, by reference and by class.</summary>
public interface IBalancingData
{
    T Resolve<T>(ResourceRef<T> reference) where T : class, IAbstractResource;

    /// <summary>Null when the resource is missing or of another class; never throws.</summary>
    T? ResolveNull<T>(ResourceRef<T> reference) where T : class, IAbstractResource;

    AbstractResource Get(ResourceId resId);

    AbstractResource? GetNull(ResourceId resId);

    /// <summary>Every resource of the class or a derived one, in load order.</summary>
    IReadOnlyList<T> GetAll<T>() where T : class;

    IReadOnlyList<ResourceRef<T>> GetAllRefs<T>() where T : class, IAbstractResource;

    /// <summary>The one instance of exactly this singleton class.</summary>
    T Get<T>() where T : class, IAbstractResource;
}
