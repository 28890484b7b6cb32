using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Loca.Data;
using Nimbral.ClientAPI;

namespace Korvex.Vantor.Global.Inventory.Services;

/// <summary>
/// Refetches the inventory after a request without a response, because the backend may have executed it. While the backend stays
/// unreachable it keeps retrying, and notifies the player once.
/// </summary>
internal sealed class LostResponseHandler(IInventoryService inventory, ServiceLocator services) : RestResponseHandler<Error>(order: 1)
{
    private const int MaxPauseSeconds = 30;

    private bool _isRefreshing;
    private bool _isStale;
    private bool _isStopped;

    public void Stop() => _isStopped = true;

    protected override void Handler(Error response)
    {
        if (!response.IsTimeout) return;
        _isStale = true;
        if (!_isRefreshing) TaskRunner.Start(Refresh());
    }

    private async Task Refresh()
    {
        _isRefreshing = true;
        var failures = 0;
        while (_isStale && !_isStopped)
        {
            _isStale = false;
            if (await TryRefresh()) continue;
            _isStale = true;
            if (++failures == 1 && !_isStopped) ShowToast();
            await Task.Delay(TimeSpan.FromSeconds(Math.Min(2 * failures, MaxPauseSeconds)), Time.Provider);
        }

        _isRefreshing = false;
    }

    private async Task<bool> TryRefresh()
    {
        try
        {
            await inventory.RefreshAsync();
            return true;
        }
        catch (Error)
        {
            // The transport has logged it.
            return false;
        }
    }

    private void ShowToast()
    {
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        services.Get<IErrorsService>()?.ShowToast(texts.Tr("Connection_Lost_Title"), texts.Tr("Connection_Lost_Text"));
    }
}
