/*
 * Measures a scenario's performance by passing the update provider's frame updates on to a set of
 * probes. StartTracking registers the service for those updates, and StopTracking deregisters it
 * and ends the probes' sections. The sections are chosen by a separate path: the constructor
 * subscribes to camera mode notifications, and each one starts a section named after the current
 * mode. Dispose ends both the tracking and the subscription.
 */
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Notifications;

namespace Korvex.Vantor.System.Metrics.Services;

/// <summary>Measures performance while the player is in a scenario.</summary>
public interface IMetricsProbeService : IService
{
    void StartTracking();

    void StopTracking();
}

/// <summary>Takes one kind of measurement every frame, grouped by section.</summary>
public interface IMetricsProbe : IUpdateable
{
    void StartSection(string area, string subArea);

    void EndSection();
}

/// <summary>Updates the probes while tracking, and starts a new section at each change of the camera's mode.</summary>
public sealed class MetricsProbeService : IMetricsProbeService, IUpdateable
{
    private const string Area = "Scenario";

    private static readonly ILogger _logger = LoggerProvider.Get<MetricsProbeService>();

    private readonly IUpdateProvider _updateProvider = QuendelContainer.Get<IUpdateProvider>();
    private readonly IMetricsProbe[] _probes;
    /// <summary>
    /// Set by Subscribe through the ref argument. Invoking it ends the subscription, so it must be
    /// kept until Dispose.
    /// </summary>
    private Action? _unregisterNotifications;
    private bool _isTracking;

    public MetricsProbeService(IMetricsService metricsService)
    {
        _probes = [new FpsProbe(metricsService)];
        NotificationBuses.Core.Subscribe<CameraViewModeChangedNotification>(_ => OnScenarioCameraModeChanged(), ref _unregisterNotifications);
    }

    public void StartTracking()
    {
        // A repeated call only logs a warning, so the service is registered once per tracking
        // period.
        if (_isTracking)
        {
            _logger.Warn("Tried to start tracking, but was already tracking.");
            return;
        }

        _logger.Debug("Starting metrics probes tracking");
        _updateProvider.Register(this);
        _isTracking = true;
    }

    public void StopTracking()
    {
        _logger.Debug("Stopping metrics probes tracking");
        _updateProvider.Deregister(this);
        foreach (var probe in _probes) probe.EndSection();
        _isTracking = false;
    }

    public void Update()
    {
        foreach (var probe in _probes) probe.Update();
    }

    public void Dispose()
    {
        // StopTracking does not look at the flag itself. The test here keeps the disposal of an
        // idle service from deregistering it and ending sections.
        if (_isTracking) StopTracking();
        _unregisterNotifications?.Invoke();
        _unregisterNotifications = null;
    }

    private void OnScenarioCameraModeChanged()
    {
        // The notification's content is ignored and the mode is read from the cached camera data.
        // Its text becomes the sub-area, so a renamed mode changes the section's name too.
        var subArea = DataReaders.Cache.Require<CameraDataReader>().GetCameraViewMode().ToString();
        _logger.Info("Switching metrics probes to section '{0}:{1}'", Area, subArea);
        foreach (var probe in _probes) probe.StartSection(Area, subArea);
    }
}

/// <summary>Bound when metrics are switched off.</summary>
public sealed class NullMetricsProbeService : IMetricsProbeService
{
    public void StartTracking()
    {
    }

    public void StopTracking()
    {
    }
}
