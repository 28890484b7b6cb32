/*
 * Tests how ServiceLocator binds services to scopes, finds them again and disposes them. The
 * constructor registers the Menu and Build scopes; the tests then bind lamps or torches and check
 * the results, the Disposals counts and the exact log lines. Misses and failed disposals show up
 * in the log and not as exceptions.
 */
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Services;

public sealed class ServiceLocatorTests
{
    private static readonly ServiceScope _menu = new("Menu");
    private static readonly ServiceScope _build = new("Build");

    private readonly RecordingLogger _logger = new();
    private readonly ServiceLocator _locator;

    public ServiceLocatorTests()
    {
        _locator = new ServiceLocator(_logger);
        _locator.AddServiceScope(_menu);
        _locator.AddServiceScope(_build);
    }

    private interface ILamp : IService;

    private interface ITorch : IService;

    [Fact]
    public void Finds_a_service_only_by_the_type_it_was_bound_under()
    {
        var lamp = new Lamp();
        _locator.Bind<ILamp>(lamp, _menu);

        Assert.Same(lamp, _locator.Get<ILamp>());
        // The bound object is a Lamp, but the lookup goes by the type argument given to Bind, so
        // this is a miss and returns null.
        Assert.Null(_locator.Get<Lamp>());
        Assert.Equal(
            [$"Warn Tried to retrieve the service of type of {typeof(Lamp).FullName} when it was not bound"],
            _logger.Lines);
    }

    [Fact]
    public void A_second_binding_wins_with_a_warning_and_leaves_the_first_alive()
    {
        var first = new Lamp();
        var second = new Lamp();
        _locator.Bind<ILamp>(first, _menu);
        _locator.Bind<ILamp>(second, _menu);

        Assert.Same(second, _locator.Get<ILamp>());
        // The replaced service is not disposed; that is left to whoever still holds it.
        Assert.Equal(0, first.Disposals);
        Assert.Equal([$"Warn Service {typeof(ILamp).FullName} already exists and it will be overriden"], _logger.Lines);
    }

    [Fact]
    public void Clearing_a_scope_continues_after_a_service_throws()
    {
        var lamp = new Lamp();
        var other = new Lamp();
        // Its Dispose throws. The lamp in the same scope must be disposed all the same, and the
        // one in Build left alone.
        _locator.Bind<ITorch>(new BrokenTorch(), _menu);
        _locator.Bind<ILamp>(lamp, _menu);
        _locator.Bind<Lamp>(other, _build);

        _locator.ClearServiceScope(_menu);

        Assert.Equal(1, lamp.Disposals);
        Assert.Equal(0, other.Disposals);
        Assert.Equal([$"Error Disposing {typeof(ITorch).FullName} failed"], _logger.Lines);
    }

    [Fact]
    public void A_service_of_a_cleared_scope_is_not_found()
    {
        _locator.Bind<ILamp>(new Lamp(), _menu);
        _locator.ClearServiceScope(_menu);

        Assert.Null(_locator.Get<ILamp>());
        Assert.Single(_logger.Lines, line => line.StartsWith("Warn"));

        // Adding the scope again brings none of its services back, and this second miss adds no
        // line to the log.
        _locator.AddServiceScope(_menu);
        Assert.Null(_locator.Get<ILamp>());
        Assert.Single(_logger.Lines);
    }

    [Fact]
    public void Scopes_are_equal_by_their_id()
    {
        Assert.True(new ServiceScope("Menu") == _menu);
        Assert.True(_menu != null);
        Assert.Equal(_menu.GetHashCode(), new ServiceScope("Menu").GetHashCode());
        // The order follows the ids, and Build comes before Menu.
        Assert.True(_build.CompareTo(_menu) < 0);
        // A string is rejected even when its text equals the id.
        Assert.Throws<ArgumentException>(() => _menu.CompareTo("Menu"));
    }

    private sealed class Lamp : ILamp
    {
        public int Disposals { get; private set; }

        public void Dispose() => Disposals++;
    }

    private sealed class BrokenTorch : ITorch
    {
        public void Dispose() => throw new InvalidOperationException("stuck");
    }
}
