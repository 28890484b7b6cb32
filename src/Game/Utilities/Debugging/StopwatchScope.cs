using System.Diagnostics;

namespace Korvex.Vantor.Utilities;

/// <summary>Logs how long a block of work took: <c>using (new StopwatchScope("Export")) { ... }</c>.</summary>
/// <param name="descriptionMessage">Names the work.</param>
/// <param name="logger">Null for the engine's log.</param>
public sealed class StopwatchScope(string descriptionMessage, ILogger? logger = null) : IDisposable
{
    private readonly Stopwatch _stopwatch = Stopwatch.StartNew();
    private bool _disposed;

    public void Dispose()
    {
        if (_disposed) return;
        _disposed = true;
        var seconds = _stopwatch.Elapsed.TotalSeconds;
        if (logger is null) EngineLog.Info($"{descriptionMessage} - took: {seconds}s");
        else logger.Info("{0} - took: {1}s", descriptionMessage, seconds);
    }
}
