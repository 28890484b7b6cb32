/*
 * Keeps one bloom effect in step with the applied quality level. Initialization looks up the
 * volume, subscribes to level changes and applies the current level once; from then on each
 * notification runs the same update. The notification carries no data, so the update reads the
 * level from the injected reader, which must be set before initialization. Disposal ends the
 * subscription.
 */
using Korvex.Vantor.Global.Quality.Data;
using Korvex.Vantor.Global.Quality.Services;

namespace Korvex.Vantor.Global.Quality.Controllers;

/// <summary>
/// Switches the bloom of the <see cref="PostVolume"/> on its object by quality level. Not used by the game, whose render presets do it.
/// </summary>
[SkipWithout(typeof(QualitySettingsDataReader))]
public sealed class QualityBloomController : Component, IController
{
    [Authored] private List<SceneObjectQuality> _sceneObjectQualities = [];

    [Inject] private QualitySettingsDataReader? _qualitySettingsDataReader;

    private PostVolume? _volume;
    private Action? _unsubscribeNotifications;

    public void InitializeController(ServiceLocator services)
    {
        _volume = GetComponent<PostVolume>();
        NotificationBuses.Application.Subscribe<QualitySettingChangedNotification>(UpdateQuality, ref _unsubscribeNotifications);
        // A notification is published only when a level is applied, so a level set before this
        // object existed has to be picked up here.
        UpdateQuality();
    }

    public void Dispose()
    {
        _unsubscribeNotifications?.Invoke();
        // Clearing the action makes a second call harmless, which matters because OnDestroyed also
        // calls Dispose.
        _unsubscribeNotifications = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void UpdateQuality()
    {
        var level = _qualitySettingsDataReader!.GetCurrentQualityLevel();
        // If a level is listed twice, the last entry wins. A level without an entry leaves the
        // bloom as it is, and nothing is logged.
        if (_sceneObjectQualities.FindLast(entry => entry.Level == level) is not { } current) return;
        if (_volume?.Profile?.Components.FirstOrDefault(static effect => effect.Name.Contains("Bloom")) is { } bloom)
            bloom.Active = current.BloomActive;
        else
            LoggerProvider.Get<QualityBloomController>().Error("'{0}' has no volume profile with a Bloom effect", Owner.Name);
    }

    /// <summary>Whether bloom is on at one level.</summary>
    public sealed class SceneObjectQuality
    {
        [Authored] private bool _bloomActive;
        [Authored] private QualityLevel _qualityLevel;

        public bool BloomActive => _bloomActive;

        public QualityLevel Level => _qualityLevel;
    }
}
