using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Utilities;

/// <summary>
/// Calls a method once when the maker program quits or restarts, unless disposed before. Does nothing in the other programs.
/// </summary>
public sealed class EditorStopPlayModeAction : IDisposable
{
    private readonly Action? _onStopPlay;
    private readonly IBootstrapRunner? _runner;

    public EditorStopPlayModeAction(Action onStopPlay)
    {
        if (!Environment.IsMakerBuild) return;
        _onStopPlay = onStopPlay;
        _runner = Find.First<IBootstrapRunner>();
        _runner?.ShuttingDown += OnShuttingDown;
    }

    public void Dispose() => _runner?.ShuttingDown -= OnShuttingDown;

    private void OnShuttingDown()
    {
        Dispose();
        _onStopPlay?.Invoke();
    }
}
