/*
 * Checks the life cycle of objects registered with the static ContextRegistry: they wait until
 * CompleteInitialization, are injected and initialized, and are disposed by Clear. The nested
 * components write their names to the shared list _calls, so its order shows the order of the
 * registry's calls. Exceptions thrown by the components show up in the log instead.
 */
using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Quendel.Core;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Tests.System;

public sealed class ContextRegistryTests : IDisposable
{
    /// <summary>
    /// Static because the nested components append to it without a reference to the test. The
    /// constructor empties it, since xUnit creates a new instance for each test but static state
    /// stays.
    /// </summary>
    private static readonly List<string> _calls = [];

    private readonly GameLog _log = new();
    private readonly TestHost _test = new();
    private readonly ServiceLocator _services = new(LoggerProvider.Get<ServiceLocator>());

    public ContextRegistryTests()
    {
        _calls.Clear();
        ContextRegistry.InitializeRegistry(_services);
    }

    public void Dispose()
    {
        _test.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Pending_objects_are_initialized_when_the_area_is_ready_with_controllers_last()
    {
        ContextRegistry.Register(Make<Broken>("broken"));
        ContextRegistry.Register(Make<Controller>("controller"));
        ContextRegistry.Register(Make<Waiter>("waiter"));
        var gone = Make<Waiter>("gone");
        ContextRegistry.Register(gone);
        // Destroyed while still pending, so it must not be initialized later.
        EngineObject.DestroyNow(gone.Owner);
        Assert.Empty(_calls);

        ContextRegistry.CompleteInitialization();

        // The waiter was registered after both controllers but comes first. The controllers keep
        // their order of registration, and the exception from "broken" doesn't hold up the next
        // one.
        Assert.Equal(["waiter", "broken", "controller"], _calls);
        Assert.Contains("Error Error during InitializeController call no luck", _log.Lines);

        _calls.Clear();
        var late = Make<Controller>("late");
        // Once initialization is complete, registering initializes the object at once. The
        // repeated call only logs a warning, so "late" appears a single time.
        ContextRegistry.Register(late);
        ContextRegistry.Register(late);
        Assert.Equal(["late"], _calls);
        Assert.StartsWith("Warn Tried to register instance", _log.Lines[^1]);
    }

    [Fact]
    public void Live_controllers_are_disposed_with_the_area_even_if_one_throws()
    {
        var gone = Make<Controller>("gone");
        ContextRegistry.Register(Make<Broken>("broken"));
        ContextRegistry.Register(gone);
        ContextRegistry.Register(Make<Controller>("controller"));
        EngineObject.DestroyNow(gone.Owner);

        // CompleteInitialization was never called here, yet the live controller is disposed. The
        // destroyed one is passed over, and the exception from "broken" stops neither Clear nor
        // the disposal after it.
        ContextRegistry.Clear();
        // With nothing left to dispose, a second Clear logs a warning instead of throwing.
        // Register does throw from then on.
        ContextRegistry.Clear();

        Assert.Equal(["disposed controller"], _calls);
        Assert.StartsWith("Warn Trying to dispose registry", _log.Lines[^1]);
        Assert.Throws<InvalidOperationException>(() => ContextRegistry.Register(Make<Waiter>("waiter")));
    }

    [Fact]
    public void Controllers_receive_what_they_depend_on_from_every_registry()
    {
        var scope = new ServiceScope("Test");
        // The dependencies come from four places: a scope of the service locator, the global
        // services, the data reader cache and the Quendel container.
        _services.AddServiceScope(scope);
        _services.Bind(new Service(), scope);
        GlobalServices.Bind(new GlobalService());
        DataReaders.Cache.Add(new Reader());
        QuendelContainer.Bind<FrameworkObject>(new FrameworkObject());
        ContextRegistry.CompleteInitialization();

        ContextRegistry.Register(Make<Derived>("derived"));
        Assert.Equal(["Service GlobalService Reader FrameworkObject no Missing"], _calls);

        // The second area lacks the reader.
        _calls.Clear();
        DataReaders.Cache.Remove<Reader>();
        // Without the reader Derived can't be injected, so its InitializeController isn't called
        // and an error names the type and what it needs. Skipped declares the same need through
        // its attribute and is left out without an error. Neither keeps "next" from starting.
        ContextRegistry.Register(Make<Derived>("failing"));
        ContextRegistry.Register(Make<Skipped>("skipped"));
        ContextRegistry.Register(Make<Controller>("next"));
        Assert.Equal(["next"], _calls);
        var error = Assert.Single(_log.Lines, static line => line.StartsWith("Error", StringComparison.Ordinal));
        Assert.Contains("Derived needs Reader", error);
    }

    private static T Make<T>(string name)
        where T : Component =>
        new SceneObject(name).AddComponent<T>();

    private sealed class Waiter : Component, IInitializable
    {
        public void Initialize() => _calls.Add(Name);
    }

    private class Controller : Component, IController
    {
        public virtual void InitializeController(ServiceLocator services) => _calls.Add(Name);

        public virtual void Dispose() => _calls.Add($"disposed {Name}");
    }

    private abstract class Dependent : Controller
    {
        /// <summary>
        /// Private to the base class, so injection into a Derived has to look through the inherited
        /// types too.
        /// </summary>
        [Inject] private Service _service = null!;
        /// <summary>
        /// The attribute targets the backing field of the property, which makes injection by field
        /// cover it.
        /// </summary>
        [field: Inject] protected GlobalService Global { get; private set; } = null!;

        /// <summary>
        /// Reads the injected members, so a dependency that wasn't set would end in a null
        /// reference here.
        /// </summary>
        public override void InitializeController(ServiceLocator services) => _calls.Add($"{_service.GetType().Name} {Describe()}");

        protected abstract string Describe();
    }

    private sealed class Derived : Dependent
    {
        [Inject] private Reader _reader = null!;
        [Inject] private FrameworkObject _framework = null!;
        /// <summary>
        /// Missing is not put in the cache; being optional, it stays null and the controller is
        /// initialized all the same.
        /// </summary>
        [Inject(Optional = true)] private Missing? _missing;

        protected override string Describe() =>
            $"{Global.GetType().Name} {_reader.GetType().Name} {_framework.GetType().Name} {(_missing is null ? "no " : "")}{nameof(Missing)}";
    }

    [SkipWithout(typeof(Reader))]
    private sealed class Skipped : Controller;

    private sealed class Service : IService
    {
    }

    private sealed class GlobalService : IGlobalService
    {
    }

    private sealed class Reader : IDataReader;

    private sealed class FrameworkObject;

    private sealed class Missing : IDataReader;

    private sealed class Broken : Controller
    {
        public override void InitializeController(ServiceLocator services)
        {
            // Records the name before throwing, so the test can see that the call was made.
            base.InitializeController(services);
            throw new InvalidOperationException("no luck");
        }

        public override void Dispose() => throw new InvalidOperationException("no luck");
    }
}
