using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Meta.Challenges;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>Requests the challenges. The menu opens without waiting for them.</summary>
public sealed class SetupChallengeDataStep(LoadingStepInitParams initParams)
    : MenuRequestStep(MetaSteps.RequestChallengesStep, initParams)
{
    protected override void StartRequests()
    {
        var requests = new ChallengeRequests(InitParams.ServiceLocator.Require<IChallengesService>(), OnRequestFailed);
        InitParams.ServiceLocator.Bind(requests, Scope);
        requests.Start();
    }
}
