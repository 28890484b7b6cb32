namespace Korvex.Engine;

/// <summary>A clock that the host advances once per frame. Its timers fire on the main thread, before continuations run.</summary>
internal sealed class HostClock(DateTimeOffset start, TimeZoneInfo zone) : TimeProvider
{
    public const float FixedStep = 0.02f;
    private const int MaxFixedSteps = 5;
    private const double MaxWallClockErrorSeconds = 0.5;

    private readonly Lock _gate = new();
    private readonly PriorityQueue<(HostTimer Timer, int Version), (double Due, long Order)> _timers = new();
    private DateTimeOffset _start = start.ToUniversalTime();
    private long _lastOrder;
    private double _fixedAccumulator;

    public double Real { get; private set; }

    public double Scaled { get; private set; }

    public double SceneLoadedAt { get; set; }

    public float Scale { get; set; } = 1;

    public float Delta { get; private set; }

    public float UnscaledDelta { get; private set; }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override TimeZoneInfo LocalTimeZone => zone;

    public override DateTimeOffset GetUtcNow()
    {
        lock (_gate) return _start.AddSeconds(Real);
    }

    public override long GetTimestamp() => (long)(Real * TimeSpan.TicksPerSecond);

    /// <summary>Advances the clock and returns the number of fixed steps to run in this frame.</summary>
    public int Advance(float seconds)
    {
        UnscaledDelta = seconds;
        Delta = seconds * Scale;
        lock (_gate) Real += seconds;
        Scaled += Delta;
        _fixedAccumulator += Delta;
        var steps = (int)(_fixedAccumulator / FixedStep + 1e-6);
        _fixedAccumulator -= steps * (double)FixedStep;
        return Math.Min(steps, MaxFixedSteps);
    }

    /// <summary>Moves the wall clock only; elapsed time and timers are unaffected.</summary>
    public void SyncWallClock(DateTimeOffset now)
    {
        var error = now - GetUtcNow();
        if (Math.Abs(error.TotalSeconds) <= MaxWallClockErrorSeconds) return;
        lock (_gate) _start += error;
    }

    public void FireTimers()
    {
        while (true)
        {
            HostTimer timer;
            lock (_gate)
            {
                if (!_timers.TryPeek(out var entry, out var at) || at.Due > Real) return;
                _timers.Dequeue();
                if (entry.Version != entry.Timer.Version) continue;
                timer = entry.Timer;
                timer.Repeat();
            }

            timer.Fire();
        }
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new HostTimer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    /// <summary>Timers due at the same moment fire in the order in which they were set.</summary>
    private void Enqueue(HostTimer timer, TimeSpan wait) =>
        _timers.Enqueue((timer, timer.Version), (Real + wait.TotalSeconds, ++_lastOrder));

    private sealed class HostTimer(HostClock clock, TimerCallback callback, object? state) : ITimer
    {
        private TimeSpan _period;

        public int Version { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._gate)
            {
                Version++;
                _period = period;
                if (dueTime >= TimeSpan.Zero) clock.Enqueue(this, dueTime);
            }

            return true;
        }

        public void Repeat()
        {
            if (_period > TimeSpan.Zero) clock.Enqueue(this, _period);
        }

        public void Fire()
        {
            try
            {
                callback(state);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
