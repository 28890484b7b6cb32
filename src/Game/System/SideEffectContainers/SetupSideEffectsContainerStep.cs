using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.HUD;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.SideEffectContainers;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Collects the scene objects that services update.</summary>
public sealed class SetupSideEffectsContainerStep(SideEffectsContainer sideEffectsContainer, LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.SideEffectsContainer, [CoreSteps.LoadScene], initParams)
{
    protected override void RunLogicInternal()
    {
        var markers = new InteractionMarkerController(DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>());
        ContextRegistry.Register(markers);
        sideEffectsContainer.Add<IInteractionMarkerController>(markers);
        sideEffectsContainer.FindAndAddComponent<CameraController, ICameraController>();
        sideEffectsContainer.FindAndAddComponent<ScenarioBounds, IScenarioBounds>();
        sideEffectsContainer.FindAndAddComponent<VoxelMap, VoxelMap>();
        OnSuccess();
    }
}
