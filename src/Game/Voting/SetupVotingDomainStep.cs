/*
 * Wires voting at startup. It takes the transient model from the runtime cache, puts a reader on
 * it into the reader cache, and binds a service that changes the same model through a writer.
 * Because both share one model, the screens see the service's changes without copying anything.
 */
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Meta.Voting.Services;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.Utilities.RandomProvider;

namespace Korvex.Vantor.Meta;

/// <summary>Creates the voting service. The voting tab requests the first challenge.</summary>
public sealed class SetupVotingDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    MetaSteps.Voting, [ApplicationSteps.ServiceScope, ApplicationSteps.AreaModel], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<MetaDataModel>().VotingModel.TransientModel;
        DataReaders.Cache.Add(new VotingDataReader(model));
        // Hands over the removal right after the registration that it undoes.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<VotingDataReader>);

        var services = InitParams.ServiceLocator;
        var service = new VotingService(
            new VotingDataWriter(model), services.Require<IInventoryService>(), services.Require<IChallengesService>(),
            services.Require<IUserService>(), new EngineRandomProvider());
        services.Bind<IVotingService>(service, Scope);
        // Reported last, when reader and service are both in place.
        OnSuccess();
    }
}
