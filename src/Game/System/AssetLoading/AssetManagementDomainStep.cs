using Korvex.Vantor.Startup;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Notes that this start downloads nothing: all assets come with the program.</summary>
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
