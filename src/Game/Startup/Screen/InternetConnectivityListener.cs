/*
 * Adds up the time without a connection, frame by frame, and opens the soft reset popup once the
 * configured limit is reached. Initialize must supply the popup first; until then the timer stays
 * at 0. Any frame with a connection starts the count again, so short interruptions do not add up.
 */
using Korvex.Engine.Devices;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Startup;

/// <summary>Monitors the connection during start-up, and warns the player when it stays down.</summary>
public sealed class InternetConnectivityListener : Component
{
    private static readonly ILogger _logger = LoggerProvider.Get<InternetConnectivityListener>();

    private SoftResetWarning? _softResetWarning;
    private float _timeSinceInternetWasNotReachable;

    public void Initialize(SoftResetWarning? softResetWarning) => _softResetWarning = softResetWarning;

    protected override void OnUpdate()
    {
        var isReachable = Machine.Device.Reachability != Reachability.None;
        // An open popup also resets the timer, so this check neither replaces its message nor
        // shows it again each frame.
        if (isReachable || IsMissing(_softResetWarning) || _softResetWarning.IsShowing)
        {
            _timeSinceInternetWasNotReachable = 0;
            return;
        }

        _timeSinceInternetWasNotReachable += Time.Delta;
        // A soft reset removes the reader a moment before this listener.
        var config = DataReaders.Cache.Find<IConfigDataReader>()?.GetGlobalConfig<InternetConnectivityConfig>();
        // Reaching the limit exactly is enough: with a limit of 3 and frames of 0.5 seconds, the
        // sixth frame warns.
        if (config is null || _timeSinceInternetWasNotReachable < config.MaxInternetNotReachableTime) return;

        _logger.Error("The internet connection was lost!");
        _softResetWarning.Show(
            "InternetConnectivity_ConnectionLost_Title", "Network Connection Lost",
            "InternetConnectivity_ConnectionLost_Text",
            "You seem to have disconnected from the internet. Try reconnecting. Press ok to restart the app.");
    }
}
