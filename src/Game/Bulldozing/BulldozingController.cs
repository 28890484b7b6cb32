using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.Bulldozing.Data;
using Korvex.Vantor.Core.Bulldozing.Notifications;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Bulldozing.Controllers;

/// <summary>Shows the disc under a stroke of the bulldozer.</summary>
public sealed class BulldozingController : IController
{
    private readonly BulldozingDataReader _dataReader = DataReaders.Cache.Require<BulldozingDataReader>();
    private readonly BulldozingGlobalConfig _config = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<BulldozingGlobalConfig>();
    private readonly IAreaDataReader _areaDataReader = DataReaders.Cache.Require<IAreaDataReader>();
    private readonly BrushOverlayView _overlay = new();
    private Action? _unsubscribe;

    public BulldozingController()
    {
        var bus = NotificationBuses.Core;
        bus.Subscribe<BeginBulldozeAroundNotification>(OnBegin, ref _unsubscribe);
        bus.Subscribe<UpdateBulldozeAroundNotification>(UpdateOverlay, ref _unsubscribe);
        bus.Subscribe<EndBulldozeAroundNotification>(_overlay.Hide, ref _unsubscribe);
    }

    public void Dispose()
    {
        _overlay.Dispose();
        _unsubscribe?.Invoke();
        _unsubscribe = null;
    }

    private void OnBegin()
    {
        _overlay.Initialize(_config.BrushOverlay, _config.BrushOverlayInvalidColor);
        UpdateOverlay();
    }

    private void UpdateOverlay()
    {
        var position = _dataReader.ActiveBulldozingBrushPosition;
        _overlay.Follow(position, _areaDataReader.AnyFlagSet(position, _config.BulldozingBrushRadius, AreaFlags.OutOfBounds, false));
    }
}
