namespace Korvex.Engine;

/// <summary>Types of engine log entry. Log targets rely on the numeric values.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}
