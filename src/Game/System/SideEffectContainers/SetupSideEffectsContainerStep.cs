using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.HUD;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.SideEffectContainers;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Collects the scene objects that services update.</summary>
/// <param name="waitsForUi">True where the diorama view is one of the area's UI elements.</param>
public sealed class SetupSideEffectsContainerStep(SideEffectsContainer sideEffectsContainer, LoadingStepInitParams initParams, bool waitsForUi = false)
    : BaseLoadingStep(
        CoreSteps.SideEffectsContainer, waitsForUi ? [CoreSteps.LoadScene, ApplicationSteps.UiGameArea] : [CoreSteps.LoadScene], initParams)
{
    protected override void RunLogicInternal()
    {
        var markers = new InteractionMarkerController(DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>());
        ContextRegistry.Register(markers);
        sideEffectsContainer.Add<IInteractionMarkerController>(markers);
        sideEffectsContainer.FindAndAddComponent<CameraController, ICameraController>();
        sideEffectsContainer.FindAndAddComponent<ScenarioBounds, IScenarioBounds>();
        // The view is below the persistent UI root, and inactive until its screen opens.
        sideEffectsContainer.Add(Find.All<IDioramaViewController>(includePersistent: true).FirstOrDefault());
        sideEffectsContainer.FindAndAddComponent<VoxelMap, VoxelMap>();
        OnSuccess();
    }
}
