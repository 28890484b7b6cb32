using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Bulldozing.Controllers;
using Korvex.Vantor.Core.Bulldozing.Data;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.Bulldozing.Services.BulldozingStrategies;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.System.Startup.ScenarioSteps;

/// <summary>Creates the bulldozer over the services that own props, structures and roads.</summary>
public sealed class BulldozingDomainStep(LoadingStepInitParams initParams)
    : BaseLoadingStep(CoreSteps.Bulldozing, [CoreSteps.Structure, CoreSteps.NatureBrush, CoreSteps.Road], initParams)
{
    protected override void RunLogicInternal()
    {
        var model = InitParams.RuntimeDataCache.GetModel<CoreDataModel>().BulldozingModel;
        DataReaders.Cache.Add(new BulldozingDataReader(model.PersistentModel, model.TransientModel));
        InitParams.RegisterResponse(DataReaders.Cache.Remove<BulldozingDataReader>);
        ContextRegistry.Register(new BulldozingController());

        var services = InitParams.ServiceLocator;
        IBulldozingStrategy[] strategies =
        [
            WithCheats(new NatureBrushBulldozing(services.Require<INatureBrushService>())),
            WithCheats(new StructureBulldozing(services.Require<IStructureService>())),
            WithCheats(new RoadBulldozing(services.Require<IRoadService>())),
        ];
        services.Bind<IBulldozingService>(
            new BulldozingService(strategies, new BulldozingDataWriter(model.PersistentModel, model.TransientModel)), Scope);
        OnSuccess();
    }

    private T WithCheats<T>(T strategy)
        where T : class
    {
        if (Environment.IsReleaseBuild || GlobalServices.Get<IDevConsoleService>() is not { } console) return strategy;
        console.RegisterObject(strategy);
        InitParams.RegisterResponse(console.UnregisterObject<T>);
        return strategy;
    }
}
