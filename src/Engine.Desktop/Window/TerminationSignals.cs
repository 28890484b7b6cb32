using System.Runtime.InteropServices;

namespace Korvex.Engine.Desktop;

/// <summary>
/// Turns a logout, a shutdown or Ctrl+C into a request to close the window, so that the game can save. The runtime would end the
/// process at once; a second signal still does.
/// </summary>
internal sealed class TerminationSignals : IDisposable
{
    private readonly PosixSignalRegistration[] _registrations;
    private volatile bool _isReceived;

    public TerminationSignals() => _registrations =
    [
        PosixSignalRegistration.Create(PosixSignal.SIGTERM, OnSignal),
        PosixSignalRegistration.Create(PosixSignal.SIGINT, OnSignal),
        PosixSignalRegistration.Create(PosixSignal.SIGHUP, OnSignal),
    ];

    public bool IsReceived => _isReceived;

    public void Dispose()
    {
        foreach (var registration in _registrations) registration.Dispose();
    }

    private void OnSignal(PosixSignalContext context)
    {
        context.Cancel = !_isReceived;
        _isReceived = true;
    }
}
