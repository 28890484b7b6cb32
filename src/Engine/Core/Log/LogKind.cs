namespace Korvex.Engine;

/// <summary>The kinds of the engine's own log; the numbers are relied on by log targets.</summary>
public enum LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}
