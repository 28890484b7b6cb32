using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Testing;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Services;
using Korvex.Vantor.Core.Cameras;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Notifications;
using Korvex.Vantor.Core.Roads.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Testing.Game;

/// <summary>
/// The real game in its building view, played with the mouse. By default it opens a level, empty board that is buildable from
/// -240 to 240 on both axes. Ground positions are (x, z) in metres.
/// </summary>
public sealed class TestBoard : IDisposable
{
    private const BindingFlags Fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <param name="challenge">The name of any challenge, or null for the sandbox.</param>
    /// <param name="game">A game that has not started yet; by default the development program on a fresh machine.</param>
    public TestBoard(string? challenge = "TestBoard", PlayedGame? game = null)
    {
        Game = game ?? new PlayedGame();
        StartSettings.Challenge = challenge;
        EnterBuildView();
    }

    private TestBoard(PlayedGame running)
    {
        Game = running;
        ContextRegistry.Register(new Probe(this));
    }

    public PlayedGame Game { get; }

    public TestHost Host => Game.Host;

    public IUiDriver Ui => Game.Ui;

    /// <summary>Everything that was logged as an error so far.</summary>
    public IEnumerable<string> Errors => Host.Log.Errors;

    public ServiceLocator Services { get; private set; } = null!;

    public RoadGraphDataReader Roads => Reader<RoadGraphDataReader>();

    public IReadOnlyList<SegmentId> Segments => [.. Roads.GetAllSegmentsOfGraph(RoadGraphViewType.Default)];

    public IReadOnlyList<Node> Nodes => [.. Roads.GetAllNodes().Select(Roads.GetNode)];

    /// <summary>The validation result of the latest stroke.</summary>
    public ValidationResult LastValidation { get; private set; }

    /// <summary>Plays a building view that is already open, such as the scenario editor's.</summary>
    public static TestBoard InRunningArea(PlayedGame game) => new(running: game);

    public static T Reader<T>()
        where T : class, IDataReader =>
        DataReaders.Cache.Require<T>();

    /// <summary>A road type by the end of its name: "Lane", "Street" or "Footpath".</summary>
    public static ResourceRef<RoadResource> RoadType(string name) =>
        ResourceRef<RoadResource>.Of(Balancing.GetAll<RoadResource>().Single(road => road.Name!.EndsWith(name, StringComparison.Ordinal)));

    /// <summary>A polyline with a position at least every <paramref name="step"/> metres.</summary>
    public static List<Vector2> Trace(float step, params ReadOnlySpan<Vector2> corners)
    {
        List<Vector2> path = [corners[0]];
        for (var i = 1; i < corners.Length; i++)
        {
            var steps = (int)MathF.Ceiling(Vector2.Distance(corners[i - 1], corners[i]) / step);
            for (var j = 1; j <= steps; j++) path.Add(Vector2.Lerp(corners[i - 1], corners[i], (float)j / steps));
        }

        return path;
    }

    public T Service<T>()
        where T : class, IService =>
        Services.Require<T>();

    /// <summary>Replaces the game's road tuning by the defaults of the configuration classes: every road type is 16 m wide.</summary>
    public TestBoard WithDefaultRoadTuning()
    {
        var configs = Reader<IConfigDataReader>();
        ResetNumbers(configs.GetGlobalConfig<RoadsGlobalConfig>());
        ResetNumbers(configs.GetGlobalConfig<RoadSnappingGlobalConfig>());
        foreach (var road in Balancing.GetAll<RoadResource>()) ResetNumbers(configs.GetRoadConfig(ResourceRef<RoadResource>.Of(road))!);
        return this;
    }

    /// <summary>Saves the design, restarts the game and returns to the building view.</summary>
    public void Reload()
    {
        Game.Restart();
        EnterBuildView();
    }

    /// <summary>Leaves the area without saving and enters it again. Unlike a restart, this keeps the inventory and the tuning.</summary>
    public void ReloadArea()
    {
        var isLoaded = false;
        Action? unsubscribe = null;
        NotificationBuses.Application.Subscribe<ContextFinishedLoadingNotification>(() => isLoaded = true, ref unsubscribe);
        TaskRunner.Start(Service<IGameAreaService>().ReloadContext(GameArea.Core));
        Host.RunUntil(() => isLoaded);
        unsubscribe?.Invoke();
        EnterBuildView();
    }

    /// <summary>Runs an action with new content going to another layer, to set up what the player cannot build.</summary>
    public void InLayer(PlacementSource layer, Action build)
    {
        var reader = Reader<PlacementSourceDataReader>();
        var model = (PlacementSourceTransientModel)reader.GetType().GetFields(Fields).Single().GetValue(reader)!;
        var before = model.CurrentSource;
        model.CurrentSource = layer;
        build();
        model.CurrentSource = before;
    }

    public void SelectTool(BuildToolType tool) => Service<IBuildToolsService>().SetActiveBuildTool(tool);

    public void SelectRoad(string type = "Lane")
    {
        SelectTool(BuildToolType.RoadNetwork);
        Service<IRoadService>().SetSelectedRoadResource(RoadType(type));
    }

    /// <summary>Centres the camera on a position, as far as its bounds allow.</summary>
    public void LookAt(Vector2 ground)
    {
        var cameras = Find.First<CameraController>()!;
        var pivot = (Transform)typeof(CameraController).GetField("_buildCameraParent", Fields)!.GetValue(cameras)!;
        pivot.LocalPosition = ground.ToVec3WithY(pivot.LocalPosition.Y);
        typeof(CameraController).GetField("_parentPosition", Fields)!.SetValue(cameras, pivot.LocalPosition);
        Host.Run();
    }

    public Vector2 ToScreen(Vector2 ground)
    {
        var screen = Camera.Main!.WorldToScreen(ground.ToHorizontalVec3());
        return new Vector2(screen.X, screen.Y);
    }

    /// <summary>
    /// Presses the left button on a position, which is brought to the middle of the window first, clear of the UI.
    /// </summary>
    public void Press(Vector2 ground)
    {
        LookAt(ground);
        MoveTo(ground);
        Host.Input.Hold(MouseButton.Left);
        Host.Run();
    }

    /// <summary>Moves the pointer, also beyond the window, and runs one frame.</summary>
    public void MoveTo(Vector2 ground, Vector2 pixelOffset = default)
    {
        Host.Input.Pointer = ToScreen(ground) + pixelOffset;
        Host.Run();
    }

    public void MoveAlong(IEnumerable<Vector2> path)
    {
        foreach (var position in path) MoveTo(position);
    }

    public void Release()
    {
        Host.Input.Release(MouseButton.Left);
        Host.Run();
    }

    /// <summary>Drags along a polyline at 2 m a frame, with whatever tool is active.</summary>
    public void Drag(params ReadOnlySpan<Vector2> corners)
    {
        Press(corners[0]);
        MoveAlong(Trace(2f, corners));
        Release();
    }

    /// <summary>Draws a road and leaves it waiting for <see cref="Confirm"/> or <see cref="Cancel"/>.</summary>
    public ValidationResult DrawRoad(params ReadOnlySpan<Vector2> corners)
    {
        if (!Roads.IsActiveRoadSelected) SelectRoad();
        LastValidation = ValidationResult.None;
        Drag(corners);
        return LastValidation;
    }

    /// <summary>Draws and confirms a road. Throws when it is refused.</summary>
    public void BuildRoad(params ReadOnlySpan<Vector2> corners)
    {
        if (DrawRoad(corners) != ValidationResult.Success)
            throw new InvalidOperationException($"The road from {corners[0]} to {corners[^1]} was refused: {LastValidation}");

        Confirm();
    }

    public void Confirm() => Ui.Press("Confirmation/Ok");

    public void Cancel() => Ui.Press("Confirmation/Cancel");

    public SegmentId SegmentAt(Vector2 ground) => Roads.FindClosestPoint(ground.ToHorizontalVec3(), RoadGraphViewType.Default).SegmentId;

    public bool HasFlag(Vector2 ground, AreaFlags flag) =>
        Reader<IAreaDataReader>().AnySameFlagSet(ground.ToHorizontalVec3(), flag, includeFreeFlagAsSet: false);

    /// <summary>Describes everything that is wrong with the road network; empty when it is consistent.</summary>
    public IEnumerable<string> NetworkFaults()
    {
        const RoadGraphViewType Built = RoadGraphViewType.Default;
        var nodes = Nodes;
        var segments = Segments;
        foreach (var node in nodes)
        {
            if (node.Segments.Count is 0 or > 4) yield return $"{node.Id} has {node.Segments.Count} roads";
            foreach (var entry in node.Segments.Where(static entry => entry.SegmentId.PlacementSource != PlacementSource.MapSpace))
            {
                if (!Roads.HasSegment(entry.SegmentId, Built)) yield return $"{node.Id} names the missing {entry.SegmentId}";
                else if (!IsAt(node, Roads.GetPositionAtSegmentHeading(entry.SegmentId, entry.IntersectionPosition, Built)))
                    yield return $"{entry.SegmentId} does not end at its {node.Id}";
                if (entry.AnchorPercentage is not (>= 0f and <= 1f)) yield return $"{node.Id} has the anchor {entry.AnchorPercentage}";
            }
        }

        var crossings = new List<Vector3>();
        for (var i = 0; i < segments.Count; i++)
        {
            var ends = nodes.SelectMany(static node => node.Segments).Where(entry => entry.SegmentId == segments[i]);
            if (!ends.Select(static end => end.IntersectionPosition).Order().SequenceEqual([IntersectionPosition.Start, IntersectionPosition.End]))
                yield return $"{segments[i]} does not end in two nodes";
            if (!(Roads.GetLength(segments[i], Built) > 0f)) yield return $"{segments[i]} has no length";

            for (var j = i + 1; j < segments.Count; j++)
            {
                crossings.Clear();
                Roads.TryGetSegmentIntersection(segments[i], Built, segments[j], Built, crossings);
                foreach (var crossing in crossings.Where(crossing => !nodes.Any(node => IsAt(node, crossing))))
                    yield return $"{segments[i]} and {segments[j]} cross at {crossing} without a junction";
            }
        }

        static bool IsAt(Node node, Vector3 position) => Vector2.Distance(node.WorldPosition.ToXz(), position.ToXz()) < 0.1f;
    }

    public void Dispose() => Game.Dispose();

    private static void ResetNumbers<T>(T asset)
        where T : new()
    {
        var defaults = new T();
        foreach (var field in typeof(T).GetFields(Fields).Where(static field => field.FieldType.IsValueType))
            field.SetValue(asset, field.GetValue(defaults));
    }

    private void EnterBuildView()
    {
        Game.Start();
        var probe = new Probe(this);
        ContextRegistry.Register(probe);
        var director = QuendelContainer.Get<IUiDirector>();
        Host.RunUntil(() => director.InputLockHandler.GetLockReasons().Count == 0);
        Service<ICameraService>().SetViewMode(CameraViewMode.Build, isChangeSmooth: false);
        Host.Run(2);
        Host.RunUntil(() => director.InputLockHandler.GetLockReasons().Count == 0);
        Host.Run(20);
    }

    /// <summary>Receives the services as any scene object does. Its subscription keeps it alive.</summary>
    private sealed class Probe(TestBoard board) : IController
    {
        private Action? _unsubscribe;

        public void InitializeController(ServiceLocator services)
        {
            board.Services = services;
            NotificationBuses.Core.Subscribe<RoadValidatedNotification>(OnValidated, ref _unsubscribe);
        }

        public void Dispose() => _unsubscribe?.Invoke();

        private void OnValidated(RoadValidatedNotification notification) => board.LastValidation = notification.ValidationResult;
    }
}
