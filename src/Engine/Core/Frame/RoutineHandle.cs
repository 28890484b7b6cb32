namespace Korvex.Engine;

/// <summary>A started routine. It may be over already when the start call returns it.</summary>
public sealed class RoutineHandle
{
    internal RoutineHandle(Routine routine) => Routine = routine;

    public bool IsRunning => !Routine.IsOver;

    internal Routine Routine { get; }
}
