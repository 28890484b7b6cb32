/*
 * Adds up the time without a connection on each update and shows the soft reset warning when the
 * limit is reached. Initialize supplies the warning; without one, nothing is counted.
 */
using Korvex.Engine;
using Korvex.Engine.Devices;
using Korvex.Library.Logging;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.System.Logging;

namespace Korvex.Vantor.Startup;

/// <summary>Monitors the connection during start-up, and warns the player when it stays down.</summary>
public sealed class InternetConnectivityListener : Component
{
    private static readonly ILogger _logger = LoggerProvider.Get<InternetConnectivityListener>();

    private readonly float _maxInternetNotReachableTime = 3;

    private SoftResetWarning? _softResetWarning;
    private float _timeSinceInternetWasNotReachable;

    public void Initialize(SoftResetWarning? softResetWarning) => _softResetWarning = softResetWarning;

    protected override void OnUpdate()
    {
        var isReachable = EngineHost.Current.Services.Device.Reachability != Reachability.None;
        // Only an unbroken outage counts: 2 offline, one reachable update and 2 more offline stay
        // below the limit of 3. The count is also held at zero while the warning is showing, so if
        // it closes and the connection is still down, the full time has to pass again.
        if (isReachable || IsMissing(_softResetWarning) || _softResetWarning.IsShowing)
        {
            _timeSinceInternetWasNotReachable = 0;
            return;
        }

        _timeSinceInternetWasNotReachable += Time.Delta;
        if (_timeSinceInternetWasNotReachable < _maxInternetNotReachableTime) return;

        _logger.Error("The internet connection was lost!");
        _softResetWarning.Show(
            "InternetConnectivity_ConnectionLost_Title", "Network Connection Lost",
            "InternetConnectivity_ConnectionLost_Text",
            "You seem to have disconnected from the internet. Try reconnecting. Press ok to restart the app.");
    }
}
