/*
 * Builds one PlacementFeedbackData and wraps it in both a reader and a writer, so what the service
 * writes is at once visible to users of the cached reader. The writer is handed to the service
 * alone.
 */
using Korvex.Vantor.Core.PlacementFeedback.Data;
using Korvex.Vantor.Core.PlacementFeedback.Services;
using Korvex.Vantor.System.SideEffectContainers;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the placement feedback reader and service.</summary>
public sealed class PlacementDomainStep(ISideEffectsContainer sideEffectsContainer, LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.Placement, [CoreSteps.SideEffectsContainer], initParams)
{
    protected override void RunLogicInternal()
    {
        var data = new PlacementFeedbackData();
        data.Initialize();
        DataReaders.Cache.Add(new PlacementFeedbackDataReader(data));
        // Pairs the cache entry added above with its removal, so that the reader does not outlive
        // this setup.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<PlacementFeedbackDataReader>);

        var service = new PlacementService(new PlacementFeedbackDataWriter(data), sideEffectsContainer, NotificationBuses.Core);
        InitParams.ServiceLocator.Bind<IPlacementService>(service, Scope);
        OnSuccess();
    }
}
