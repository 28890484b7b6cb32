namespace Korvex.Engine;

/// <summary>A sink for log lines. Called from any thread.</summary>
public interface IEngineLog
{
    void Write(LogKind kind, string message);
}
