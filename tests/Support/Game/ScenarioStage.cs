using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;
using Korvex.Engine.Testing;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.Inputs;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Services;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Testing.Game;

/// <summary>The scenario scene on flat ground, with areas, cameras and input, but no UI.</summary>
public sealed class ScenarioStage : IDisposable
{
    public ScenarioStage()
    {
        Test = TestHost.OfContent("Scenario");
        GlobalServices.Bind(new NotificationHandlerFactory(LoggerProvider.Get<NotificationHandlerFactory>()));
        QuendelContainer.Bind<IUiDirector>(DispatchProxy.Create<IUiDirector, NoScreens>());
        DataReaders.Cache.Add<IConfigDataReader>(new ConfigDataReader());
        Services.AddServiceScope(VantorServiceScope.Core);

        Terrain = Find.First<TerrainReferenceContainer>()!;
        Terrain.LoadTerrainData([.. Terrain.TerrainReferences.Select(static _ => new TerrainData(new Vector3(800, 100, 800)))]);
        Areas = new SplineAreaAdapter(Find.First<ScenarioBounds>()!);
        Areas.InitializeBoundsArea([Square(50)], AreaBoundsType.Camera);
        Areas.InitializeBoundsArea([Square(80)], AreaBoundsType.BuildableArea);
        DataReaders.Cache.Add(new AreaBoundsAdapter(Areas));
        Services.Bind<IAreaBoundsService>(new AreaBoundsService(new AreaBoundsWriter(Areas)), VantorServiceScope.Core);

        var data = new CameraData();
        DataReaders.Cache.Add(new CameraDataReader(data));
        Views = new CameraService(new CameraDataWriter(data), DataReaders.Cache.Require<CameraDataReader>(), Services);
        Services.Bind(Views, VantorServiceScope.Core);
        Cameras = Find.First<CameraController>()!;
        Cameras.Init(null, null);
        Services.Initialize(Cameras);

        var references = new ViewReferenceContainer(Areas, new SceneEntityInstancer(DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<RoadsGlobalConfig>()));
        Cameras.RegisterReferences(references);
        GlobalServices.Bind<IViewReferenceContainer>(references);
        BuildCamera = references.BuildCamera!;
        Dispatcher = new TouchInputEventDispatcher(references);
        Router = new MainInputRouter(references, Dispatcher, [Cameras]);
        Test.Run();
    }

    public TestHost Test { get; }

    public ServiceLocator Services { get; } = new(LoggerProvider.Get<ServiceLocator>());

    public TerrainReferenceContainer Terrain { get; }

    public SplineAreaAdapter Areas { get; }

    public ICameraService Views { get; }

    public CameraController Cameras { get; }

    public Camera BuildCamera { get; }

    public TouchInputEventDispatcher Dispatcher { get; }

    public MainInputRouter Router { get; }

    /// <summary>The pivot of the building camera's rig.</summary>
    public Transform Pivot => BuildCamera.Owner.Parent!.Parent!.Transform;

    public Transform Target => BuildCamera.Owner.Parent!.Transform;

    public static Polygon Square(float reach) => new(
        new Vector3(-reach, 0, -reach), new Vector3(reach, 0, -reach), new Vector3(reach, 0, reach), new Vector3(-reach, 0, reach));

    public void Dispose()
    {
        Router.Dispose();
        Dispatcher.Dispose();
        Test.Dispose();
    }

    /// <summary>No state is ever open.</summary>
    public class NoScreens : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args) =>
            targetMethod!.Name == nameof(IUiDirector.TryGetState) ? false : throw new NotSupportedException(targetMethod.Name);
    }
}
