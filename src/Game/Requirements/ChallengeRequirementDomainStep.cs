/*
 * Publishes the progress reader and binds the requirement service over one transient model, so
 * what the service counts is visible to the reader. Both are registered even when there is no
 * current challenge; only the filling is skipped, and the step still succeeds.
 */
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Services;
using Korvex.Vantor.Core.Requirements.Services;
using Korvex.Vantor.Data;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Loads the requirements of the current challenge and counts the structures of the saved design.</summary>
public sealed class ChallengeRequirementDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    CoreSteps.ChallengeRequirement,
    [ApplicationSteps.ServiceScope, CoreSteps.SideEffectsContainer, ApplicationSteps.AreaModel, CoreSteps.Structure],
    initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().ChallengeRequirementModel.TransientModel;
        DataReaders.Cache.Add(new ChallengeProgressDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<ChallengeProgressDataReader>);
        var service = new ChallengeRequirementService(new ChallengeProgressDataWriter(model));
        InitParams.ServiceLocator.Bind<IChallengeRequirementService>(service, Scope);
        if (CurrentChallenge.Resource is { } challenge)
        {
            // Initialize has to come first: the writer matches structures against the filters
            // already in the model, so structures imported earlier would be missed.
            service.Initialize(ResourceRef<ChallengeResource>.Of(challenge));
            service.ImportStructures();
        }

        OnSuccess();
    }
}
