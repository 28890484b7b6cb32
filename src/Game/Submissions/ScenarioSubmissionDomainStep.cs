/*
 * Connects the submission model to the rest of the scenario: one reader and one writer are built
 * over the same transient model, so a state written by the service is what other code reads. The
 * reader goes into the global cache, the service into the locator under this step's scope.
 */
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Core.Submissions.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Services;
using Korvex.Vantor.Global.Inventory.Services;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the service that submits the player's design.</summary>
public sealed class ScenarioSubmissionDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    CoreSteps.ScenarioSubmission, [ApplicationSteps.ServiceScope, ApplicationSteps.AreaModel, CoreSteps.SetupChallengePersistence], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().SubmissionModel.TransientModel;
        // Must come before the service is constructed, because a field initializer of
        // SubmissionService already requires this reader from the cache.
        DataReaders.Cache.Add(new SubmissionDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<SubmissionDataReader>);
        var services = InitParams.ServiceLocator;
        var service = new SubmissionService(
            new SubmissionDataWriter(model), services.Require<IInventoryService>(), services.Require<IChallengesService>(),
            services.Require<IChallengeSaveGameService>());
        services.Bind<ISubmissionService>(service, Scope);
        OnSuccess();
    }
}
