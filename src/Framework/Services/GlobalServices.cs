using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Library.Component.ServiceLocator;

/// <summary>Services that outlive every game area, such as the notification buses and the scene manager.</summary>
public static class GlobalServices
{
    private static readonly HostValue<ServiceBinder<IGlobalService>> _global = new(() => new());

    public static void Bind<T>(T objectToBind)
        where T : class, IGlobalService =>
        _global.Value.Bind(objectToBind);

    /// <summary>The service bound under exactly <typeparamref name="T"/>, or null.</summary>
    public static T? Get<T>()
        where T : class, IGlobalService =>
        _global.Value.Get<T>();

    /// <inheritdoc cref="Get{T}"/>
    public static IGlobalService? Get(Type type) => _global.Value.Get(type);

    /// <summary>Like <see cref="Get{T}"/>, but throws when the service is not bound.</summary>
    public static T Require<T>()
        where T : class, IGlobalService =>
        Get<T>() ?? throw new InvalidOperationException($"The global service {typeof(T).Name} is not bound.");

    public static void Clear() => _global.Value.Clear();
}
