/*
 * Measures what publishing through NotificationHandler costs compared with calling the handlers
 * directly. Subscribe creates ten handlers, registers each on the bus and keeps the publish
 * delegate. BareCalls loops over the same handlers, and Published sends one Moved through the bus.
 * Handlers add to the shared _sum, which both benchmarks return.
 */
using BenchmarkDotNet.Attributes;
using Korvex.Library.Component.Notification;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Benchmarks;

/// <summary>Publishes one notification to ten subscribers. Budget: 3 times ten direct calls, and no allocations.</summary>
[MemoryDiagnoser]
public class NotificationBenchmarks
{
    private const int Subscribers = 10;

    private readonly Action<Moved>[] _handlers = new Action<Moved>[Subscribers];
    private Action<Moved> _publish = null!;
    private Action? _unsubscribe;
    private int _sum;

    [GlobalSetup]
    public void Subscribe()
    {
        var bus = new NotificationHandler(QuendelLogger.Instance);
        for (var i = 0; i < Subscribers; i++)
        {
            // A new Subscriber for each handler gives the delegates different targets, and the
            // array lets the baseline call the very delegates that the bus holds.
            _handlers[i] = new Subscriber(this).OnMoved;
            bus.Subscribe(_handlers[i], ref _unsubscribe);
        }

        // Fetched once here, so that the look-up of the delegate is not part of the measured time.
        _publish = bus.GetPublishDataAction<Moved>();
    }

    /// <summary>
    /// The measured time is divided by ten, so both benchmarks report the cost per handler call.
    /// </summary>
    [Benchmark(Baseline = true, OperationsPerInvoke = Subscribers)]
    public int BareCalls()
    {
        var moved = new Moved(1, 2, 3);
        foreach (var handler in _handlers) handler(moved);
        return _sum;
    }

    [Benchmark(OperationsPerInvoke = Subscribers)]
    public int Published()
    {
        _publish(new Moved(1, 2, 3));
        return _sum;
    }

    public readonly record struct Moved(int Id, float X, float Z) : INotification;

    private sealed class Subscriber(NotificationBenchmarks owner)
    {
        public void OnMoved(Moved moved) => owner._sum += moved.Id;
    }
}
