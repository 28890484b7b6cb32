using Korvex.Vantor.Meta.Leaderboards.Data;
using Korvex.Vantor.Meta.Leaderboards.Services;
using Korvex.Vantor.Meta.Leaderboards.Services.LeaderboardStrategies;
using Vantor.ClientAPI.Leaderboard;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the leaderboards service with an empty model. The screen asks for the first update.</summary>
public sealed class LeaderboardsDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    MetaSteps.Leaderboards, [ApplicationSteps.ServiceScope], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = new LeaderboardsTransientModel();
        DataReaders.Cache.Add(new LeaderboardsDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<LeaderboardsDataReader>);

        var writer = new LeaderboardsDataWriter(model);
        var api = new VantorVantorLeaderboardApiAsync(InitParams.ServiceLocator.Require<IVantorRestServiceAsync>());

        // In offline mode nothing is fetched, so the boards are empty instead of failing.
        IFetchLeaderboardStrategy[] strategies = Environment.IsOfflineMode ? [] :
        [
            new FetchTopDesignsLeaderboard(api, writer),
            new FetchTotalCreationValuesLeaderboard(api, writer),
            new FetchTotalPlayerStarRatingLeaderboard(api, writer),
        ];
        InitParams.ServiceLocator.Bind<ILeaderboardsService>(new LeaderboardsService(writer, strategies), Scope);
        OnSuccess();
    }
}
