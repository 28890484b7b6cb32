using Korvex.Engine;
using Korvex.Nimbral;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Nimbral.Libs.Rest.Base;
using Korvex.Nimbral.Libs.Rest.Challenge;
using Korvex.Nimbral.Libs.Rest.Voting;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.MessageInbox.Services;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Scheduling;
using Nimbral.Common.Scheduling.Model;
using Vantor.ClientAPI.Challenge;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.Model;

namespace Korvex.Vantor.EndToEnd.Challenges;

public sealed class ChallengesServiceTests
{
    private static long Now => new DateTimeOffset(Time.UtcNow).ToUnixTimeMilliseconds();

    [Theory]
    [InlineData(1, ChallengePhase.NotVisibleYet)]
    [InlineData(0, ChallengePhase.Preview)]
    [InlineData(-1000, ChallengePhase.Submission)]
    [InlineData(-2000, ChallengePhase.Voting)]
    [InlineData(-3000, ChallengePhase.Finished)]
    [InlineData(-4000, ChallengePhase.FinishedNotVisible)]
    public void A_phase_begins_exactly_at_its_time(long previewInMilliseconds, ChallengePhase expected)
    {
        using var host = new TestHost();
        var run = Run(1, Now + previewInMilliseconds);

        Assert.Equal((int)expected, run.ScheduleVisibilityIndex());
        run.Archived = true;
        Assert.Equal((int)ChallengePhase.Archived, run.ScheduleVisibilityIndex());
    }

    [Fact]
    public void Malformed_records_are_skipped_and_phases_follow_the_clock()
    {
        using var game = new PlayedGame();
        game.Start();
        var (model, backend) = (new ChallengesTransientModel(), new CannedBackend());
        DataReaders.Cache.Remove<ChallengesDataReader>();
        DataReaders.Cache.Add(new ChallengesDataReader(model));
        var service = new ChallengesService(
            new ChallengesDataWriter(model), new ChallengeApi(game.Require<IVantorRestService>()), new ChallengeApiAsync(backend),
            new SchedulingApiAsync(backend), game.Require<IInventoryService>(), game.Require<IMessageInboxService>(), game.Require<IUserService>());
        var challenge = BalancingConstants.DefaultChallengeBalancingRef.Guid;
        var onePhase = Run(1, Now, challenge);
        onePhase.Phases!.Phases!.RemoveAt(1);
        var submission = new ChallengePersonalSubmissionDto { EventId = new ScheduleEventId(2) };
        backend.Responses.Add(new ListEventsResponse
        {
            Events = [onePhase, Run(2, Now + 100, BalancingConstants.DefaultRoadBalancingRef.Guid, Guid.NewGuid(), challenge)],
        });
        backend.Responses.Add(new ChallengePersonalListResponse { Entries = [submission, submission] });
        backend.Responses.Add(new ChallengeRateResponse
        {
            Submission = new ChallengePersonalSubmissionDto { EventId = submission.EventId, SubmissionState = SubmissionState.Rated },
        });

        game.Host.Await(Task.WhenAll(service.RequestViewableChallenges(), service.RequestUserSubmissions()));

        var run = Assert.Single(model.ViewableChallenges);
        foreach (var expected in new[] { ChallengePhase.NotVisibleYet, ChallengePhase.Submission, ChallengePhase.Voting, ChallengePhase.Finished })
        {
            game.Host.Run(expected == ChallengePhase.NotVisibleYet ? 25 : 50);
            service.UpdateChallengePhases();
            game.Host.Await(service.RateUnratedChallenges([run]));
            Assert.Equal(expected, run.ChallengePhase);
            Assert.Equal(expected == ChallengePhase.Finished, Assert.Single(model.UserSubmissions).Value.Rated);
        }
    }

    [Fact]
    public void A_challenge_from_the_start_options_gets_its_open_run()
    {
        using var game = new PlayedGame();
        StartSettings.Challenge = "Valley";
        game.Start();
        var current = DataReaders.Cache.Require<ChallengesDataReader>().GetCurrentChallenge();
        Assert.Equal(("Valley", ChallengePhase.Submission), (current.ResourceRef.Get().Name, current.ChallengePhase));

        var isAnswered = false;
        new ChallengeApi(game.Require<IVantorRestService>()).ListTopEventSubmissions(
            new EventId(current.ScheduleEventId.ToString()), new ChallengeId(current.ResourceRef.ToString()), _ => isAnswered = true, null);
        game.Host.RunUntil(() => isAnswered);

        Assert.Contains($"GET challenge/{current.ScheduleEventId}/{current.ResourceRef} 200", game.Requests);
    }

    [Fact]
    public void The_short_form_of_an_error_leaves_out_everything_but_its_cause()
    {
        var error = new Error(new ExceptionDTO { Code = 7, Message = "No\nluck" }, 409, false, new IOException("token=abc"));

        Assert.Equal("Error: No luck (status 409, code 7)", new AggregateException(error).ToShortText());
    }

    /// <summary>An event whose stages last one second each.</summary>
    private static ScheduleEventDto Run(int id, long preview, params Guid[] resources) => new()
    {
        Id = id,
        PreviewDate = preview,
        Phases = new PhaseCollectionDto { Phases = [preview + 1000, preview + 2000] },
        EndDate = preview + 3000,
        PostviewDate = preview + 4000,
        Resources = new ScheduleResourceCollectionDto
        {
            Resources = [.. resources.Select(guid => new BalancingScheduleResourceDto { ResourceRef = ResourceRef<AbstractResource>.Of(guid) })],
        },
    };

    /// <summary>Returns records that the real backend would never send.</summary>
    private sealed class CannedBackend : IRestServiceAsync
    {
        public List<object> Responses { get; } = [];

        public RestOptions RestOptions => throw new NotSupportedException();

        public Task<T> MakeRequest<T>(Request request) => Task.FromResult(Responses.OfType<T>().Single());

        public Task MakeRequest(Request request) => throw new NotSupportedException();

        public Task<T> MakeRequestWithoutData<T>(string path, HttpMethod method) => throw new NotSupportedException();

        public Task MakeRequestWithoutData(string path, HttpMethod method) => throw new NotSupportedException();

        public Task<TResponse> MakeRequest<TRequest, TResponse>(TRequest request, string path, HttpMethod method) => throw new NotSupportedException();

        public Task MakeRequest<T>(T request, string path, HttpMethod method) => throw new NotSupportedException();

        public void Dispose()
        {
        }
    }
}
