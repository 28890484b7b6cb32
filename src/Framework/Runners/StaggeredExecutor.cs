using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Core;

/// <summary>
/// Spreads heavy work over frames: each frame repeats the oldest action while its estimated duration fits the remaining
/// time budget.
/// </summary>
public sealed class StaggeredExecutor : IUpdateable, IDisposable
{
    private readonly LinkedList<IStaggerableAction> _pendingActions = new();
    private readonly TimeProvider _clock;
    private IUpdateProvider? _updateProvider;

    /// <param name="clock">Times the work; defaults to real time, because the game clock does not advance within a frame.</param>
    public StaggeredExecutor(
        IUpdateProvider? updateProvider,
        float timeBudgetPerFrameInMs,
        int minExecutionsPerFrame,
        TimeProvider? clock = null)
    {
        TimeBudgetPerFrameInMs = timeBudgetPerFrameInMs;
        MinExecutionsPerFrame = minExecutionsPerFrame;
        _clock = clock ?? TimeProvider.System;
        _updateProvider = updateProvider;
        _updateProvider?.Register(this);
    }

    public float TimeBudgetPerFrameInMs { get; set; }

    /// <summary>A lower bound that overrides the time budget, so that work always progresses.</summary>
    public int MinExecutionsPerFrame { get; set; }

    public void EnqueueAction(IStaggerableAction actionToQueue)
    {
        if (_updateProvider is null)
        {
            QuendelLogger.Instance.Error("StaggeredExecutor: Tried to enqueue action on disposed executor!");
            return;
        }

        _pendingActions.AddLast(actionToQueue);
    }

    public void RemoveAction(IStaggerableAction actionToDequeue)
    {
        if (!actionToDequeue.IsFinished) _pendingActions.Remove(actionToDequeue);
    }

    public void Update()
    {
        if (_pendingActions.Count == 0) return;

        var start = _clock.GetTimestamp();
        var executions = 0;
        while (GetNextAction() is { } action)
        {
            var before = ElapsedMilliseconds(start);
            if (executions >= MinExecutionsPerFrame &&
                !(action.ExpectedExecutionTimeInMs + before < TimeBudgetPerFrameInMs))
            {
                return;
            }

            TryExecute(action);
            action.TrackExecutionTime(ElapsedMilliseconds(start) - before);
            executions++;
        }
    }

    /// <summary>Runs all queued actions to completion immediately.</summary>
    public void CompleteAllActions()
    {
        while (GetNextAction() is { } action)
        {
            while (TryExecute(action) && !action.IsFinished)
            {
            }
        }
    }

    /// <summary>Drops what is queued. Nothing can be queued afterwards.</summary>
    public void Dispose()
    {
        _updateProvider?.Deregister(this);
        _updateProvider = null;
        _pendingActions.Clear();
    }

    private IStaggerableAction? GetNextAction()
    {
        while (_pendingActions.First is { Value: null or { IsFinished: true } }) _pendingActions.RemoveFirst();
        return _pendingActions.First?.Value;
    }

    /// <summary>An action that fails is dropped, or it would fail in every frame.</summary>
    private bool TryExecute(IStaggerableAction action)
    {
        try
        {
            action.Execute();
            return true;
        }
        catch (Exception exception)
        {
            RemoveAction(action);
            QuendelLogger.Instance.Error(
                exception,
                "Staggerable action of type '{0}' threw an exception when executing and won't be executed further",
                action.GetType());
            return false;
        }
    }

    // Whole milliseconds, so a short execution measures 0.
    private float ElapsedMilliseconds(long start) => (long)_clock.GetElapsedTime(start).TotalMilliseconds;
}
