/*
 * Opens the type-keyed storage of its base class as a registry of services, and reports
 * replacements and failed disposals to an optional logger. A service is found only under the exact
 * type used to bind it.
 */
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Library.Logging;
using Korvex.Library.Utils;

namespace Korvex.Library.Component.ServiceLocator;

/// <summary>The services of one scope, or the global ones.</summary>
public class ServiceBinder<TServiceType> :
    GeneralReferenceBinder<TServiceType>, IServiceBinder<TServiceType>, IServiceBinderInternal<TServiceType>
    where TServiceType : class, IDisposable
{
    private readonly ILogger? _logger;

    public ServiceBinder(ILogger? logger = null) => _logger = logger;

    /// <summary>
    /// Runs before the new value is stored and only warns: the replaced service is not disposed.
    /// </summary>
    protected override void WarnActionOnInsert(Type type) =>
        _logger?.Warn("Service {0} already exists and it will be overriden", type.FullName);

    public virtual T? Get<T>()
        where T : class, TServiceType =>
        GetClass<T>();

    public TServiceType? Get(Type type) => GetClass(type);

    public virtual void Bind<T>(T objectToBind)
        where T : class, TServiceType =>
        SetClass(objectToBind);

    public virtual void Clear() => RemoveAllBindings();

    /// <summary>
    /// The object must be an instance of typeToBind; a mismatch is stored here and fails later, at
    /// the cast behind the generic Get.
    /// </summary>
    public void Bind(Type typeToBind, TServiceType objectToBind) => SetClass(typeToBind, objectToBind);

    protected override void ReportFailedDispose(Type type, Exception exception)
    {
        // Without its own logger, the base class still reports the failure through QuendelLogger.
        if (_logger is null) base.ReportFailedDispose(type, exception);
        else _logger.Error(exception, "Disposing {0} failed", type.FullName);
    }
}
