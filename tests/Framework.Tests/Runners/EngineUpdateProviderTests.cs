/*
 * Checks the provider that calls registered objects once per frame in order of registration. Test
 * objects write to _calls or throw, and frames are run by hand to show when a change or an error
 * takes effect.
 */
using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Runners;

public sealed class EngineUpdateProviderTests : IDisposable
{
    private readonly TestHost _test = new();
    private readonly List<string> _calls = [];
    private readonly EngineUpdateProvider _provider = EngineUpdateProvider.Instance!;

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Changes_during_an_update_apply_from_the_next_frame()
    {
        var late = new Updateable(() => _calls.Add("late"));
        var leaving = new Updateable(() => _calls.Add("leaving"));
        // In frame one, leaving still runs though it was just removed, and late does not run yet.
        // In frame two the roles are swapped.
        Assert.True(_provider.Register(new Updateable(() =>
        {
            _calls.Add("first");
            _provider.Register(late);
            _provider.Deregister(leaving);
        })));
        Assert.True(_provider.Register(leaving));
        Assert.False(_provider.Register(leaving));

        _test.Run(2);

        Assert.Equal(["first", "leaving", "first", "late"], _calls);
    }

    [Fact]
    public void A_throwing_updateable_blocks_later_ones_and_is_reported_every_frame()
    {
        var logger = new RecordingLogger();
        QuendelContainer.Bind<ILogger>(logger);
        // The exception ends that frame's round, so the later object is never reached. The thrower
        // stays registered and fails again in the second frame, giving two entries in each log.
        _provider.Register(new Updateable(() => throw new InvalidOperationException()));
        _provider.Register(new Updateable(() => _calls.Add("behind")));

        _test.Run(2);

        Assert.Empty(_calls);
        Assert.Equal(2, logger.Lines.Count);
        Assert.Equal($"Fatal IUpdateable of type {typeof(Updateable)} threw an exception", logger.Lines[0]);
        Assert.Equal(2, _test.Log.Lines.Count(line => line.Kind == LogKind.Exception));
    }

    private sealed class Updateable(Action update) : IUpdateable
    {
        public void Update() => update();
    }
}
