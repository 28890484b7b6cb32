using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Logging;

namespace Korvex.Vantor.Tests.System;

public sealed class ContextRegistryTests : IDisposable
{
    private static readonly List<string> _calls = [];

    private readonly GameLog _log = new();
    private readonly TestHost _test = new();

    public ContextRegistryTests()
    {
        _calls.Clear();
        ContextRegistry.InitializeRegistry(new ServiceLocator(LoggerProvider.Get<ServiceLocator>()));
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
        EngineObject.DestroyNow(gone.Owner);
        Assert.Empty(_calls);

        ContextRegistry.CompleteInitialization();

        Assert.Equal(["waiter", "broken", "controller"], _calls);
        Assert.Contains("Error Error during InitializeController call no luck", _log.Lines);

        _calls.Clear();
        var late = Make<Controller>("late");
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

        ContextRegistry.Clear();
        ContextRegistry.Clear();

        Assert.Equal(["disposed controller"], _calls);
        Assert.StartsWith("Warn Trying to dispose registry", _log.Lines[^1]);
        Assert.Throws<InvalidOperationException>(() => ContextRegistry.Register(Make<Waiter>("waiter")));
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

    private sealed class Broken : Controller
    {
        public override void InitializeController(ServiceLocator services)
        {
            base.InitializeController(services);
            throw new InvalidOperationException("no luck");
        }

        public override void Dispose() => throw new InvalidOperationException("no luck");
    }
}
