using Korvex.Engine.Assets;
using Korvex.Quendel.ColorManager;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.Core.Utilities;
using Korvex.Quendel.UI.Widgets.GlobalConfigs;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Binds the game's implementations in the framework's container.</summary>
public sealed class SetupQuendelStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Quendel, [ApplicationSteps.ServiceScope], initParams)
{
    private const float TimeBudgetPerFrameInMs = 50;

    protected override void RunLogicInternal()
    {
        if (!QuendelContainer.HasBind<ISceneLoader>()) QuendelContainer.Bind<ISceneLoader>(new AsynchronousSceneLoader());
        QuendelContainer.Bind<UiWidgetsGlobalConfigs>(Load<UiWidgetsGlobalConfigs>("Config/UiWidgetsGlobalConfigs"));

        var executor = new StaggeredExecutor(QuendelContainer.Get<IUpdateProvider>(), TimeBudgetPerFrameInMs, minExecutionsPerFrame: 1);
        QuendelContainer.Bind<StaggeredExecutor>(executor);

        // The update provider outlives a soft reset, and would keep running the executor.
        InitParams.RegisterResponse(executor.Dispose);
        QuendelContainer.Bind<ILogger>(LoggerProvider.Get<QuendelLogger>());
        ColorBinding.Initialize(Load<ColorReferences>("ColorReferences"));
        OnSuccess();
    }

    private T? Load<T>(string path)
        where T : DataAsset
    {
        var asset = App.Assets.LoadResource<T>(path);
        if (asset is null) Logger.Error("The configuration '{0}' is missing", path);
        return asset;
    }
}
