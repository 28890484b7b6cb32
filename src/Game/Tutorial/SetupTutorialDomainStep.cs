using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.PracticeChallenge;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Tutorial.Data;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Startup;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Tutorial;
using Nimbral.Common.Inventory.DTO;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Binds the tutorial service and resumes the tutorial where the player left it.</summary>
public sealed class SetupTutorialDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.Tutorial,
    [
        ApplicationSteps.AssetManagement, ApplicationSteps.ServiceScope, ApplicationSteps.RestService, ApplicationSteps.Login,
        ApplicationSteps.Balancing, ApplicationSteps.LoadingProgress,
    ],
    initParams)
{
    private bool _isDisposed;

    protected override void RunLogicInternal()
    {
        var data = new TutorialTransientData();
        var reader = new TutorialDataReader(data);
        DataReaders.Cache.Add<ITutorialDataReader>(reader);
        InitParams.RegisterResponse(DataReaders.Cache.Remove<ITutorialDataReader>);
        var api = new TutorialApiAsync(InitParams.ServiceLocator.Require<IVantorRestServiceAsync>());
        var service = new TutorialService(reader, new TutorialDataWriter(data), api);
        service.RewardsGranted += ApplyRewards;
        InitParams.RegisterResponse(() => _isDisposed = true);
        InitParams.ServiceLocator.Bind<ITutorialService>(service, Scope);

        if (!Environment.TutorialEnabled || StartSettings.SkipsTutorial)
        {
            Logger.Info("Tutorial Is Disabled, skipping initialization");
            OnSuccess();
            return;
        }

        Logger.Info("Tutorial Is Enabled, initializing...");
        var progress = InitParams.ServiceLocator.Require<ILoadingProgressService>();
        var text = progress.AddLocalizedText("LoadingProgress_CheckingTutorial", "Checking Tutorial", LoadingTextPriority.Default);
        service.Initialize(
            () =>
            {
                progress.RemoveText(text);
                OnSuccess();
            },
            exception => OnException(exception, "Tutorial_Loading_Failed", (int)((exception as Error)?.StatusCode ?? -1)));
    }

    /// <summary>A module can finish before the inventory has loaded, or while the practice inventory drops all updates.</summary>
    private void ApplyRewards(InventoryUpdateDTO update) => QuendelContainer.Get<IRoutineRunner>().InvokeWhen(
        () => _isDisposed || DataReaders.Cache.Find<IInventoryDataReader>() is { IsLoaded: true },
        () =>
        {
            if (_isDisposed) return;
            PracticeChallengeInventoryService.Unwrap(InitParams.ServiceLocator.Require<IInventoryService>()).UpdateInventoryFromDto(update);
        });
}
