/*
 * Builds the shared camera state and its service, then readies the scene's cameras. One CameraData
 * sits behind both the reader, which is cached for other code, and the writer, which goes to the
 * service alone. RunLogicInternal ends in PlaceCameras, which reports success through Finish,
 * either at once or after the challenge setup has arrived.
 */
using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Positions the scene's cameras for the challenge and creates the camera service.</summary>
public class CameraDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(CoreSteps.Camera, [CoreSteps.AreaBounds], initParams)
{
    protected override void RunLogicInternal()
    {
        var data = new CameraData();
        var reader = new CameraDataReader(data);
        // Cached before the service is built, because the service's constructor already publishes
        // a view mode notification, whose receivers read the mode from this reader.
        DataReaders.Cache.Add(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<CameraDataReader>);
        var service = new CameraService(new CameraDataWriter(data), reader, InitParams.ServiceLocator);
        InitParams.ServiceLocator.Bind<ICameraService>(service, Scope);
        PlaceCameras(service);
    }

    /// <summary>Must end in <see cref="Finish"/>.</summary>
    protected virtual void PlaceCameras(ICameraService service)
    {
        // Test scenes have no challenge; their cameras keep their authored poses.
        if (CurrentChallenge.Resource is { } challenge) CurrentChallenge.LoadSetup(InitParams, setup => OnLoaded(setup, challenge.ChallengeSetup.AssetId));
        else Finish(null);
    }

    private void OnLoaded(ChallengeSetupSettings? setup, string assetId)
    {
        // A failed load is logged but does not fail the step: the cameras are then initialized
        // without a setup.
        if (setup is null) Logger.Error("Could not load Challenge Setup '{0}'", assetId);
        Finish(setup);
    }

    protected void Finish(ChallengeSetupSettings? setup)
    {
        Find.First<CameraController>()?.Init(setup, Find.First<ApplicationObjectDependencies>()?.FallbackCamera);
        OnSuccess();
    }
}
