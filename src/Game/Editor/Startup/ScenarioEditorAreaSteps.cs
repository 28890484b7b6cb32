using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Global.CameraStack;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Startup;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using Korvex.Vantor.System.Startup.StartupSteps;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Startup;

/// <summary>Lets the camera and the tools leave the buildable area. The challenge area is still checked, for saving.</summary>
public sealed class ScenarioEditorAreaBoundsDomainStep(LoadingStepInitParams initParams) : AreaBoundsDomainStep(initParams)
{
    protected override void Configure(IAreaBoundsService service) => service.DisableBoundCheck(AreaBoundsType.Camera | AreaBoundsType.BuildableArea);
}

/// <summary>Applies the current setup's outlines to the scene.</summary>
public sealed class ScenarioEditorBuildableAreaCreationStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.BuildAreaCreation, [CoreSteps.AreaBounds], initParams)
{
    protected override void RunLogicInternal()
    {
        var setup = ScenarioEditorUtilitiesProvider.GetUtilities().GetCurrentChallengeSetupSettings();
        new AreaBoundsCreator().CreateAreaBounds(setup?.AreaSettings ?? new ChallengeAreaSettings());
        if (!DataReaders.Cache.Require<ScenarioEditorDataReader>().HasMap)
            InitParams.ServiceLocator.Require<IAreaBoundsService>().SetBuildableAreaVisible(false);
        OnSuccess();
    }
}

/// <summary>Creates an occupancy grid over the whole map, with no cell out of bounds.</summary>
public sealed class ScenarioEditorAreaFlagsDomainStep(LoadingStepInitParams initParams) : AreaFlagsDomainStep(initParams)
{
    protected override Rect Area => new(-2400, -800, ScenarioEditorConstants.MAP_WIDTH, ScenarioEditorConstants.MAP_HEIGHT);

    protected override bool IsBoundsCheckActive => false;
}

/// <summary>Applies the current setup's lighting.</summary>
public sealed class ScenarioEditorEnvironmentSetupStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.SetupEnvironment, [ApplicationSteps.ServiceScope, CoreSteps.LoadScene], initParams)
{
    protected override void RunLogicInternal()
    {
        if (ScenarioEditorUtilitiesProvider.GetUtilities().GetCurrentChallengeSetupSettings() is { } setup) EnvironmentSetupHelper.SetupEnvironment(setup);
        OnSuccess();
    }
}

/// <summary>Loads every prop config, for the list of single props.</summary>
public sealed class ScenarioEditorPreloadPropConfigsStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ScenarioEditorSteps.PreloadPropConfigsStep, [], initParams)
{
    protected override void RunLogicInternal() => Assets.PreloadAssets<NaturePropConfig>(AddressableLabelConstants.PROP_CONFIG, () =>
    {
        Logger.Debug("Scenario Editor - Pre loaded the nature prop assets.");
        OnSuccess();
    });
}

/// <summary>Creates the camera service and starts in the building view.</summary>
public sealed class ScenarioEditorCameraDomainStep(LoadingStepInitParams initParams) : CameraDomainStep(initParams)
{
    protected override void PlaceCameras(ICameraService service)
    {
        service.SetViewMode(CameraViewMode.Build, isChangeSmooth: false);
        Finish(ScenarioEditorUtilitiesProvider.GetUtilities().GetCurrentChallengeSetupSettings());
    }
}

/// <summary>Stacks the cameras by their editor entries, although the editor runs in the building area's scope.</summary>
public sealed class SetupCameraStackScenarioEditorStep(LoadingStepInitParams initParams) : SetupCameraStackCoreStep(initParams, CoreSteps.Camera)
{
    protected override bool Includes(CameraStackEntry entry) => entry.GameArea == VantorGameAreaType.ScenarioEditor;
}
