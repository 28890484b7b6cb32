using Korvex.Vantor.Global.RoutingData.Data;
using Korvex.Vantor.Global.RoutingData.Services;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Creates the routing service. Waits for the console, with which the service registers its command.</summary>
public sealed class SetupRoutingDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(ApplicationSteps.Routing, [ApplicationSteps.ServiceScope, ApplicationSteps.CheatConsole], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = new RoutingTransientData();
        model.Initialize();
        DataReaders.Cache.Add(new RoutingDataReader(model));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<RoutingDataReader>);
        InitParams.ServiceLocator.Bind<IRoutingService>(new RoutingService(new RoutingDataWriter(model)), Scope);
        OnSuccess();
    }
}
