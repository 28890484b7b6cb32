using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Graph.Validation;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Structures.Validation;

namespace Korvex.Vantor.Core.Roads.HUD;

/// <summary>Circles the place at which the drawn road is invalid. The whole road is tinted, so the reason alone leaves it open.</summary>
public sealed class RoadFaultMarker
{
    private readonly RoadValidator _validator;
    private readonly RoadsGlobalConfig _config;
    private readonly Action? _unsubscribe;
    private SceneObject? _circle;

    public RoadFaultMarker(RoadValidator validator, RoadsGlobalConfig config, NotificationHandler bus)
    {
        _validator = validator;
        _config = config;
        bus.Subscribe<RoadValidatedNotification>(OnValidated, ref _unsubscribe);
        bus.Subscribe<RoadGraphClearedNotification>(_ => Hide(), ref _unsubscribe);
    }

    public void Dispose() => _unsubscribe?.Invoke();

    private void OnValidated(RoadValidatedNotification validated)
    {
        // At the border the road is cut short, and the place that the validator found means nothing to the player.
        if (_validator.FaultPosition is not { } position || validated.ValidationResult == ValidationResult.RoadFailOutOfBounds)
        {
            Hide();
            return;
        }

        _circle ??= Templates.Instantiate(_config.FaultMarkerTemplate ?? throw new InvalidOperationException($"{nameof(RoadsGlobalConfig)} has no fault marker."));
        _circle.Transform.Position = position;
        _circle.SetActive(true);
    }

    private void Hide() => _circle?.SetActive(false);
}
