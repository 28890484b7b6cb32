using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Registers the configurations that the balancing data references, and starts loading their models.</summary>
public sealed class PreLoadBalancingConfigsStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.PreLoadBalancingConfigs,
    [ApplicationSteps.Balancing, ApplicationSteps.LoadingProgress, ApplicationSteps.Tutorial],
    initParams)
{
    protected override void RunLogicInternal() => TaskRunner.Start(
        Assets.PreLoadConfigs(DataReaders.Cache.Require<IConfigDataReader>()), () => OnSuccess(), exception => OnException(exception));
}
