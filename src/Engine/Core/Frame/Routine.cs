using System.Collections;

namespace Korvex.Engine;

/// <summary>A running coroutine. Nested enumerators are kept on a stack; when one ends, the outer one resumes in the same step.</summary>
internal sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();

    public Routine(IEnumerator steps, Component? owner, long order)
    {
        Root = steps;
        _steps.Push(steps);
        Owner = owner;
        Order = order;
        Handle = new RoutineHandle(this);
    }

    /// <summary>Null once the routine has ended: a long wait keeps its entry in the scheduler, which must not keep the routine's objects.</summary>
    public IEnumerator? Root { get; private set; }

    public Component? Owner { get; }

    /// <summary>Routines due at the same time resume in the order in which they were started.</summary>
    public long Order { get; }

    public RoutineHandle Handle { get; }

    public bool IsDone { get; private set; }

    /// <summary>True while the routine's own code is executing.</summary>
    public bool IsExecuting { get; private set; }

    /// <summary>Incremented on every resume, so that stale entries in the wait lists can be detected.</summary>
    public int Version { get; private set; }

    /// <summary>Runs to the next yield and outputs its value; returns false when the routine has finished.</summary>
    public bool Advance(out object? wait)
    {
        wait = null;
        Version++;
        IsExecuting = true;
        try
        {
            while (!IsDone && _steps.TryPeek(out var steps))
            {
                if (!steps.MoveNext())
                {
                    _steps.Pop();
                    (steps as IDisposable)?.Dispose();
                    continue;
                }

                if (IsDone) break;
                if (steps.Current is IEnumerator nested)
                {
                    _steps.Push(nested);
                    continue;
                }

                wait = steps.Current;
                return true;
            }
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, Owner);
        }
        finally
        {
            IsExecuting = false;
        }

        End();
        return false;
    }

    /// <summary>Disposes the enumerators, innermost first. A routine that stops itself keeps running until its next yield.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        if (!IsExecuting) End();
    }

    private void End()
    {
        IsDone = true;
        Root = null;
        while (_steps.TryPop(out var steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, Owner);
            }
        }
    }
}
