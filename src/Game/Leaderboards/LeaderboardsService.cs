/*
 * Runs one refresh at a time: it flags and empties the model, lets the strategies fetch
 * concurrently, then clears the flag and publishes how the update ended. The reader must be in
 * DataReaders.Cache before this service is constructed.
 */
using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Notifications;
using Korvex.Vantor.Meta.Leaderboards.Services.LeaderboardStrategies;

namespace Korvex.Vantor.Meta.Leaderboards.Services;

/// <inheritdoc/>
public sealed class LeaderboardsService(LeaderboardsDataWriter writer, IFetchLeaderboardStrategy[] strategies) : ILeaderboardsService
{
    private static readonly ILogger _logger = LoggerProvider.Get<LeaderboardsService>();

    private readonly LeaderboardsDataReader _reader = DataReaders.Cache.Require<LeaderboardsDataReader>();
    private readonly Action _publishUpdated = NotificationBuses.Meta.GetPublishAction<LeaderboardsUpdatedNotification>();
    private readonly Action _publishFailed = NotificationBuses.Meta.GetPublishAction<LeaderboardsUpdateFailedNotification>();

    public void UpdateLeaderboards() => TaskRunner.Start(
        UpdateLeaderboardsAsync(),
        static () => _logger.Info("Leaderboards fetched successfully."),
        static exception => _logger.Error(exception, "Leaderboards fetch failed"));

    public async Task UpdateLeaderboardsAsync()
    {
        if (_reader.IsUpdatingLeaderboards)
        {
            _logger.Info("Already updating leaderboards.");
            return;
        }

        // Set before the first await, so a call made while the requests are pending returns at the
        // check above.
        writer.SetIsUpdatingLeaderboards(true);
        writer.SetHasUpdateFailed(false);
        writer.FlushLeaderboards();
        try
        {
            // WhenAll waits for all tasks even if one fails, so the other leaderboards are filled
            // before the catch runs. Without strategies it completes at once.
            await Task.WhenAll(strategies.Select(static strategy => strategy.FetchAsync()));
        }
        catch
        {
            // The flags must change before publishing, because the lists read them when they
            // repopulate.
            writer.SetIsUpdatingLeaderboards(false);
            writer.SetHasUpdateFailed(true);
            _publishFailed();
            // Passes the exception on to the error callback in UpdateLeaderboards.
            throw;
        }

        writer.SetIsUpdatingLeaderboards(false);
        _publishUpdated();
    }
}
