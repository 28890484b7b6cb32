using System.Collections;

namespace Korvex.Engine;

/// <summary>A running chain of steps; nested ones stand on a stack and the outer goes on in the same step.</summary>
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

    public IEnumerator Root { get; }

    public Component? Owner { get; }

    /// <summary>Routines due together go on in the order in which they were started.</summary>
    public long Order { get; }

    public RoutineHandle Handle { get; }

    public bool IsOver { get; private set; }

    /// <summary>Its own code is running right now.</summary>
    public bool IsInside { get; private set; }

    /// <summary>Why it waits; a stale entry in a waiting list is known by another value here.</summary>
    public int Turn { get; private set; }

    /// <summary>Runs to the next wait and returns it; false when the routine is over.</summary>
    public bool Advance(out object? wait)
    {
        wait = null;
        Turn++;
        IsInside = true;
        try
        {
            while (!IsOver && _steps.TryPeek(out var steps))
            {
                if (!steps.MoveNext())
                {
                    _steps.Pop();
                    (steps as IDisposable)?.Dispose();
                    continue;
                }

                if (IsOver) break;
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
            IsInside = false;
        }

        End();
        return false;
    }

    /// <summary>Stopping disposes the enumerators, innermost first. A routine that stops itself runs on to its next wait.</summary>
    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        if (!IsInside) End();
    }

    private void End()
    {
        IsOver = true;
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
