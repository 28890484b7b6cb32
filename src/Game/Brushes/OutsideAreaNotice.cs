using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Brushing.Shared;

/// <summary>Publishes once per stroke that a brush has left the buildable area, where it paints nothing.</summary>
public sealed class OutsideAreaNotice
{
    private readonly AreaBoundsAdapter _bounds = DataReaders.Cache.Require<AreaBoundsAdapter>();
    private readonly Action _publish = NotificationBuses.Core.GetPublishAction<OutsideAreaTouchedNotification>();
    private bool _isPublished;

    public void BeginStroke() => _isPublished = false;

    public void Check(Vector3 brushPosition)
    {
        if (_isPublished || _bounds.IsInBounds2D(brushPosition, AreaBoundsType.BuildableArea)) return;
        _isPublished = true;
        _publish();
    }
}
