using Korvex.Vantor.Global.Quality.Data;
using Korvex.Vantor.Global.Quality.Services;

namespace Korvex.Vantor.Global.Quality.Controllers;

/// <summary>Keeps each listed object active only at the quality levels under which it is listed.</summary>
public sealed class QualityController : Component, IController
{
    [Authored] private List<SceneObjectQuality> _sceneObjectQualities = [];

    [Inject] private QualitySettingsDataReader? _qualitySettingsDataReader;

    private Action? _unsubscribeNotifications;

    public void InitializeController(ServiceLocator services)
    {
        UpdateQuality();
        NotificationBuses.Application.Subscribe<QualitySettingChangedNotification>(UpdateQuality, ref _unsubscribeNotifications);
    }

    public void Dispose()
    {
        _unsubscribeNotifications?.Invoke();
        _unsubscribeNotifications = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void UpdateQuality()
    {
        var level = _qualitySettingsDataReader!.GetCurrentQualityLevel();

        // Activation comes last, because an object may be listed under several levels.
        foreach (var entry in _sceneObjectQualities.Where(entry => entry.Level != level)) entry.SetActive(false);
        foreach (var entry in _sceneObjectQualities.Where(entry => entry.Level == level)) entry.SetActive(true);
    }

    /// <summary>An object and one level at which it is active.</summary>
    public sealed class SceneObjectQuality
    {
        [Authored] private SceneObject? _sceneObject;
        [Authored] private QualityLevel _qualityLevel;

        public QualityLevel Level => _qualityLevel;

        public void SetActive(bool active)
        {
            if (!IsMissing(_sceneObject)) _sceneObject.SetActive(active);
        }
    }
}
