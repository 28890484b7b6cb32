/*
 * Compares a frame of the engine with a plain loop that does the same counting through virtual
 * calls. Fill creates both sides with the same alternation of two types, and adds coroutines that
 * go on waiting throughout the run. Both benchmarks then work on state that Fill built once.
 */
using System.Collections;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Testing;

namespace Korvex.Benchmarks;

/// <summary>
/// One frame with 10,000 updating components and 2,000 waiting coroutines. Budget: 3 times the direct calls, and no allocations.
/// </summary>
[MemoryDiagnoser]
public class FrameBenchmarks
{
    private const int Components = 10_000;
    private const int Routines = 2_000;

    private readonly Counter[] _bare = new Counter[Components];
    private TestHost _host = null!;

    [GlobalSetup]
    public void Fill()
    {
        _host = new TestHost();
        for (var i = 0; i < Components; i++)
        {
            _bare[i] = i % 2 == 0 ? new EvenCounter() : new OddCounter();
            if (i % 2 == 0) new SceneObject("even").AddComponent<EvenTicker>();
            else new SceneObject("odd").AddComponent<OddTicker>();
        }

        // The coroutines need a component to run on, so there is one ticker more than the 10,000.
        var runner = new SceneObject("runner").AddComponent<EvenTicker>();
        for (var i = 0; i < Routines; i++) runner.StartRoutine(WaitFor(i % 4));
        // These frames let the coroutines reach their waits before anything is measured.
        _host.Run(10);
    }

    [GlobalCleanup]
    public void End() => _host.Dispose();

    [Benchmark(Baseline = true)]
    public void BareCalls()
    {
        foreach (var counter in _bare) counter.Count();
    }

    [Benchmark]
    public void Frame() => _host.Run();

    /// <summary>
    /// Kinds 0 and 1 get 500 coroutines each, and kinds 2 and 3 share the last case with 1,000. A
    /// wait of 1e9 seconds is over 31 years, so none of them ends during a run.
    /// </summary>
    private static IEnumerator WaitFor(int kind)
    {
        yield return kind switch
        {
            0 => Wait.Until(static () => false),
            1 => Wait.RealSeconds(1e9f),
            _ => Wait.Seconds(1e9f),
        };
    }

    private abstract class Counter
    {
        protected int Counted;

        public abstract void Count();
    }

    private sealed class EvenCounter : Counter
    {
        public override void Count() => Counted++;
    }

    private sealed class OddCounter : Counter
    {
        public override void Count() => Counted += 2;
    }

    private sealed class EvenTicker : Component
    {
        private int _counted;

        protected override void OnUpdate() => _counted++;
    }

    private sealed class OddTicker : Component
    {
        private int _counted;

        protected override void OnUpdate() => _counted += 2;
    }
}
