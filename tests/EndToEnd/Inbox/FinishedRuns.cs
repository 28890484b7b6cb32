using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;
using Vantor.ClientAPI.Challenge;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge.Cheat;

namespace Korvex.Vantor.EndToEnd.Inbox;

/// <summary>Puts finished challenge runs with a design of the player's on the backend.</summary>
internal static class FinishedRuns
{
    /// <summary>The client has not asked for the design's rating yet.</summary>
    public static ScheduleEventId AddFinishedRun(this PlayedGame game, int rating, string challengeName = "Valley")
    {
        var transport = game.Require<IVantorRestServiceAsync>();
        var challenge = Balancing.GetAll<ChallengeResource>().First(resource => resource.Name == challengeName);
        var run = ScheduleEventId.Of(game.Host.Await(new SchedulingApiAsync(transport).CreateEvent(new CreateEventRequest
        {
            EventDto = new ScheduleEventDto
            {
                Name = "Finished",
                PreviewDate = InHours(-3),
                StartDate = InHours(-3),
                Phases = new PhaseCollectionDto { Phases = [InHours(-3), InHours(-2)] },
                EndDate = InHours(-1),
                PostviewDate = InHours(24),
                Resources = new ScheduleResourceCollectionDto
                {
                    Resources = [new BalancingScheduleResourceDto { ResourceRef = ResourceRef<AbstractResource>.Of(challenge) }],
                },
            },
        })));
        var picture = Path.Combine(EngineHost.Current.Services.Folders.Content, "balancing", "pictures", challengeName + "01.jpg");
        game.Host.Await(new ChallengeApiAsync(transport).DebugPutEntry(
            run,
            ResourceRef<ChallengeResource>.Of(challenge),
            DataReaders.Cache.Require<UserDataReader>().GetLoggedInUserId()!,
            new ChallengeDebugPutSubmissionRequest { FinalRating = rating, Screenshot = File.ReadAllBytes(picture) }));
        return run;
    }

    private static long InHours(int hours) => new DateTimeOffset(Time.UtcNow).AddHours(hours).ToUnixTimeMilliseconds();
}
