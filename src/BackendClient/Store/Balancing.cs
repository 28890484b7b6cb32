using Korvex.Library.Logging;
using Nimbral.Common.Balancing.Model;

namespace Korvex.Nimbral.Libs.Core.Balancing;

/// <summary>
/// Global access to balancing data, initialized once per start. Until then only <see cref="IsInitialized"/> and
/// <see cref="GetNull{T}"/> may be called.
/// </summary>
public static class Balancing
{
    private static IBalancingData? _data;

    public static bool IsInitialized => _data is not null;

    private static IBalancingData Data =>
        _data ?? throw new InvalidOperationException("Balancing was accessed before it was loaded");

    /// <summary>Replaces everything; a failed attempt leaves the store empty.</summary>
    public static void Init(ILogger logger, IList<AbstractResource> resources)
    {
        _data = null;
        _data = BalancingData.Create(logger, resources);
    }

    /// <summary>Installs a store made by a test or a tool.</summary>
    public static void Mock(IBalancingData data) => _data = data;

    public static AbstractResource Get(ResourceId resourceId) => Data.Get(resourceId);

    public static AbstractResource? GetNull(ResourceId resourceId) => Data.GetNull(resourceId);

    public static T Get<T>(this ResourceRef<T> reference) where T : class, IAbstractResource => Data.Resolve(reference);

    public static T Resolve<T>(ResourceRef<T> reference) where T : class, IAbstractResource => Data.Resolve(reference);

    public static T? GetNull<T>(this ResourceRef<T> reference) where T : class, IAbstractResource =>
        _data?.ResolveNull(reference);

    public static T? ResolveNull<T>(this ResourceRef<T> reference) where T : class, IAbstractResource =>
        Data.ResolveNull(reference);

    public static T Singleton<T>() where T : class, IAbstractResource => Data.Get<T>();

    public static IReadOnlyList<T> GetAll<T>() where T : class => Data.GetAll<T>();

    public static IReadOnlyList<ResourceRef<T>> GetAllRefs<T>() where T : class, IAbstractResource =>
        Data.GetAllRefs<T>();
}
