namespace Korvex.Vantor.System.Bootstraps;

/// <summary>
/// Connects scene objects to the loading steps: objects that need services register while their area loads and are
/// initialized once it has loaded, or immediately if they register later. Holds weak references only.
/// </summary>
public sealed class ContextRegistry
{
    private static readonly ILogger _logger = LoggerProvider.Get<ContextRegistry>();
    private static readonly HostValue<ContextRegistry?> _staticInstance = new(static () => null);

    private readonly List<Entry> _initializables = [];
    private readonly List<Entry> _controllers = [];
    private readonly ServiceLocator _services;
    private bool _isInitializationComplete;

    private ContextRegistry(ServiceLocator services) => _services = services;

    /// <summary>
    /// Starts a new registry for an area. Earlier registrations are dropped without being initialized or disposed.
    /// </summary>
    public static void InitializeRegistry(ServiceLocator serviceLocator) => _staticInstance.Value = new ContextRegistry(serviceLocator);

    public static void Register(IInitializable initializable)
    {
        var registry = Current();
        registry.Register(registry._initializables, initializable);
    }

    public static void Register(IController? controller)
    {
        if (controller is null)
        {
            _logger.Error("Can not register a null controller");
            return;
        }

        var registry = Current();
        registry.Register(registry._controllers, controller);
    }

    /// <summary>For controllers that may be registered already, such as those of a screen that opens again.</summary>
    public static void EnsureRegistered(IController? controller)
    {
        if (controller is null || !Current()._controllers.Exists(entry => ReferenceEquals(entry.Target, controller))) Register(controller);
    }

    /// <summary>
    /// Initializes all pending objects, controllers last. An exception from an initializable aborts the call and
    /// propagates.
    /// </summary>
    public static void CompleteInitialization()
    {
        var registry = Current();
        if (registry._isInitializationComplete)
        {
            _logger.Error("Trying to set initialization complete but it was already complete");
            return;
        }

        _logger.Debug("Setting initialization complete in registry");
        registry._isInitializationComplete = true;
        _logger.Debug("Initializing {0} initializables", registry._initializables.Count);
        registry.InitializeWaiting(registry._initializables);
        _logger.Debug("Initializing {0} controllers", registry._controllers.Count);
        registry.InitializeWaiting(registry._controllers);
    }

    /// <summary>Disposes the live controllers and removes the registry.</summary>
    public static void Clear()
    {
        if (_staticInstance.Value is not { } registry)
        {
            _logger.Warn("Trying to dispose registry, but it is not initialized");
            return;
        }

        _logger.Debug("Disposing registry");
        foreach (var entry in registry._controllers.ToArray())
        {
            try
            {
                if (entry.Target is IController controller) controller.Dispose();
            }
            catch (Exception exception)
            {
                // The remaining controllers must still be disposed.
                _logger.Error(exception, "Error while disposing a controller");
            }
        }

        registry._controllers.Clear();
        _staticInstance.Value = null;
    }

    private static ContextRegistry Current() =>
        _staticInstance.Value ??
        throw new InvalidOperationException("Failed to register instance, registry has not been initialized");

    private void Register(List<Entry> entries, object instance)
    {
        foreach (var entry in entries)
        {
            if (!ReferenceEquals(entry.Target, instance)) continue;
            _logger.Warn("Tried to register instance '{0}' but it's already in the registry", instance);
            return;
        }

        _logger.Trace(_isInitializationComplete ? "Initializing '{0}' immediately" : "Adding instance '{0}' for later initialization", instance);
        if (_isInitializationComplete) Initialize(instance);
        entries.Add(new Entry(instance) { IsInitialized = _isInitializationComplete });
    }

    private void InitializeWaiting(List<Entry> entries)
    {
        foreach (var entry in entries.ToArray())
        {
            if (entry.Target is not { } target)
            {
                entries.Remove(entry);
            }
            else if (!entry.IsInitialized)
            {
                Initialize(target);
                entry.IsInitialized = true;
            }
        }
    }

    private void Initialize(object instance)
    {
        if (instance is IInitializable initializable)
        {
            initializable.Initialize();
            return;
        }

        try
        {
            _services.Initialize((IController)instance);
        }
        catch (Exception exception)
        {
            _logger.Error(exception, "Error during InitializeController call");
        }
    }

    private sealed class Entry(object target)
    {
        private readonly WeakReference<object> _target = new(target);

        public bool IsInitialized { get; set; }

        /// <summary>Null when it was collected or destroyed.</summary>
        public object? Target => _target.TryGetTarget(out var target) && !EngineObject.IsMissing(target) ? target : null;
    }
}
