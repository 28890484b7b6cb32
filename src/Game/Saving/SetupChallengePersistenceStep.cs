using Korvex.Engine;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Lets the player's design be saved: by the ways out of the area, and when the program ends or restarts in the middle of it.</summary>
public sealed class SetupChallengePersistenceStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.SetupChallengePersistence, [ApplicationSteps.ServiceScope], initParams)
{
    protected override void RunLogicInternal()
    {
        var saves = new ChallengeSaveGameService(InitParams.RuntimeDataCache);
        InitParams.ServiceLocator.Bind<IChallengeSaveGameService>(saves, Scope);
        if (Find.First<IBootstrapRunner>() is { } runner)
        {
            runner.Ending += saves.PersistUnfinishedDesign;
            InitParams.RegisterResponse(() => runner.Ending -= saves.PersistUnfinishedDesign);
        }

        OnSuccess();
    }
}
