using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Library.Logging;

namespace Korvex.Library.Component.ServiceLocator;

/// <summary>
/// Finds the game's services by the type under which they were bound. Each belongs to a scope and is disposed when that
/// scope is cleared.
/// </summary>
public sealed class ServiceLocator
{
    private readonly ILogger _logger;
    private readonly Dictionary<Type, ServiceScope> _serviceScopeMapping = [];
    private readonly Dictionary<ServiceScope, ServiceBinder<IService>> _serviceBinders = [];

    public ServiceLocator(ILogger logger) => _logger = logger;

    public void AddServiceScope(ServiceScope context)
    {
        if (!_serviceBinders.ContainsKey(context)) _serviceBinders.Add(context, new ServiceBinder<IService>(_logger));
    }

    public void Bind<T>(T serviceToBind, ServiceScope scope)
        where T : class, IService =>
        Bind(typeof(T), serviceToBind, scope);

    public void Bind(Type typeToBind, IService serviceToBind, ServiceScope scope)
    {
        _serviceBinders[scope].Bind(typeToBind, serviceToBind);
        _serviceScopeMapping[typeToBind] = scope;
    }

    /// <summary>The service last bound under exactly <typeparamref name="T"/>, or null when there is none.</summary>
    public T? Get<T>()
        where T : class, IService
    {
        if (_serviceScopeMapping.TryGetValue(typeof(T), out var scope) &&
            _serviceBinders.TryGetValue(scope, out var binder))
        {
            return binder.Get<T>();
        }

        _logger.Warn("Tried to retrieve the service of type of {0} when it was not bound", typeof(T).FullName);
        return null;
    }

    /// <summary>The service last bound under exactly this type, or null. Logs no warning.</summary>
    public IService? Find(Type type) =>
        _serviceScopeMapping.TryGetValue(type, out var scope) ? _serviceBinders.GetValueOrDefault(scope)?.Get(type) : null;

    /// <summary>For a service that may not exist yet; unlike <see cref="Get{T}"/> it logs no warning.</summary>
    public bool IsBound<T>()
        where T : class, IService =>
        _serviceScopeMapping.TryGetValue(typeof(T), out var scope) && _serviceBinders.ContainsKey(scope);

    /// <summary>Like <see cref="Get{T}"/>, but throws when the service is not bound.</summary>
    public T Require<T>()
        where T : class, IService =>
        Get<T>() ?? throw new InvalidOperationException($"The service {typeof(T).Name} is not bound.");

    /// <summary>Disposes the scope's services. Nothing can be bound in it until it is added again.</summary>
    public void ClearServiceScope(ServiceScope serviceScope)
    {
        _serviceBinders[serviceScope].Clear();
        _serviceBinders.Remove(serviceScope);
    }
}
