using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Startup;

namespace Korvex.Vantor.Global.Tutorial;

/// <inheritdoc cref="NullTutorialDataReader"/>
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
