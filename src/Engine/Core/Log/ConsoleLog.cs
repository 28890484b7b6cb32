namespace Korvex.Engine;

/// <summary>Writes to standard output.</summary>
public sealed class ConsoleLog : IEngineLog
{
    public void Write(LogKind kind, string message) =>
        Console.Out.WriteLine(kind == LogKind.Log ? message : $"[{kind}] {message}");
}
