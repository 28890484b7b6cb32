using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Sets up the challenge data. Selects the sandbox, or the challenge given in the start settings.</summary>
public sealed class SetupChallengeDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.Challenge, [ApplicationSteps.AreaModel, ApplicationSteps.Balancing, ApplicationSteps.DataCaches], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<ApplicationDataModel>().ChallengesModel.TransientModel;
        DataReaders.Cache.Add(new ChallengesDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<ChallengesDataReader>);
        if (StartSettings.Challenge is { } name) Choose(name, new ChallengesDataWriter(model));
        OnSuccess();
    }

    private void Choose(string name, ChallengesDataWriter writer)
    {
        if (Balancing.GetAll<ChallengeResource>().FirstOrDefault(challenge => challenge.Name == name) is { } challenge)
            writer.SetCurrentChallenge(new ChallengeData { ResourceRef = ResourceRef<ChallengeResource>.Of(challenge) });
        else Logger.Error("There is no challenge '{0}'. Playing the sandbox instead.", name);
    }
}
