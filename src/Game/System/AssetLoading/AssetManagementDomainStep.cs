using Korvex.Vantor.Startup;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Records that there is nothing to download: all assets ship with the game.</summary>
public sealed class AssetManagementDomainStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.AssetManagement,
    [
        ApplicationSteps.LoadStartupLoca, ApplicationSteps.RestService, ApplicationSteps.Quendel, ApplicationSteps.Login,
        ApplicationSteps.LoadingProgress,
    ],
    initParams)
{
    protected override void RunLogicInternal()
    {
        InitParams.ServiceLocator.Require<ILoadingProgressService>().SetAssetDownloadInfo(null);
        OnSuccess();
    }
}
