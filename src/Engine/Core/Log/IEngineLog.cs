namespace Korvex.Engine;

/// <summary>Where log lines go. Called from any thread.</summary>
public interface IEngineLog
{
    void Write(LogKind kind, string message);
}
