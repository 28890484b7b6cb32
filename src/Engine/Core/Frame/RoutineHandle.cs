namespace Korvex.Engine;

/// <summary>A handle to a started routine. The routine may already have finished when the start call returns.</summary>
public sealed class RoutineHandle
{
    internal RoutineHandle(Routine routine) => Routine = routine;

    public bool IsRunning => !Routine.IsDone;

    internal Routine Routine { get; }
}
