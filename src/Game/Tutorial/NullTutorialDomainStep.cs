using Korvex.Vantor.System.Startup;

namespace Korvex.Vantor.Global.Tutorial;

/// <summary>Binds a reader and a service that do nothing. The scenario editor uses it in place of the tutorial step.</summary>
public sealed class NullTutorialDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Tutorial, [ApplicationSteps.ServiceScope], initParams)
{
    protected override void RunLogicInternal()
    {
        DataReaders.Cache.Add<ITutorialDataReader>(new NullTutorialDataReader());
        InitParams.ServiceLocator.Bind<ITutorialService>(new NullTutorialService(), Scope);
        OnSuccess();
    }
}
