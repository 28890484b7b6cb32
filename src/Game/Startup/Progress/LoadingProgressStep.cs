/*
 * Builds one data object, shares it between a reader and a writer, and hands both to the service.
 * The reader goes into the global cache for the screen, and the service into the step's scope for
 * other steps. The writer is passed only to the service, so changes to the data go through it.
 */
using Korvex.Quendel.Core.Utilities;
using Korvex.Vantor.Startup;
using Korvex.Vantor.Startup.Data;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the loading progress service and connects it to the start-up screen.</summary>
public sealed class LoadingProgressStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.LoadingProgress,
    [ApplicationSteps.ServiceScope, ApplicationSteps.NotificationHandler, ApplicationSteps.Logger],
    initParams)
{
    protected override void RunLogicInternal()
    {
        var data = new LoadingProgressTransientData();
        var reader = new LoadingProgressDataReader(data);
        // Must precede InitializeController, which fetches the reader from this cache.
        DataReaders.Cache.Add(reader);
        // Takes the reader out of the cache when the area is left.
        InitParams.RegisterResponse(DataReaders.Cache.Remove<LoadingProgressDataReader>);
        var service = new LoadingProgressService(reader, new LoadingProgressDataWriter(data));
        InitParams.ServiceLocator.Bind<ILoadingProgressService>(service, Scope);
        service.SetDefaultText("Loading");
        // A scene without a controller is accepted; the service is bound either way.
        if (!Environment.IsScenarioEditor) FindController()?.InitializeController(InitParams.ServiceLocator);
        OnSuccess();
    }

    private static LoadingProgressController? FindController() => SceneExtensions
        .FindObjectsOfTypeInScenes<LoadingProgressController>(includeChildren: true, includePersistent: true).FirstOrDefault();
}
