/*
 * Sets up the two road models and a spline graph for each of the two views inside a test host.
 * Reader sees models and graphs, but Writer is given only the models, so a test that edits a road
 * must bring its spline up to date through Graph. Add does both for a new road, while Contract
 * moves only the spline. Dispose ends the host and the log.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Quendel.Core;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Core.Roads.Graph.Splines;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Tests.Roads;

/// <summary>The road models with their reader, writer and splines, on the game's own road assets but without the game.</summary>
internal sealed class RoadScene : IDisposable
{
    public const RoadGraphViewType Built = RoadGraphViewType.Default;
    public const RoadGraphViewType Preview = RoadGraphViewType.Preview;

    private readonly Dictionary<RoadGraphViewType, SplineRoadGraph> _graphs = [];
    private readonly ResourceRef<RoadResource> _street;

    public RoadScene()
    {
        var content = DataFolders.FindContent();
        Host = new TestHost(change: services => services with
        {
            Catalogue = ContentCatalogue.Read(content),
            Folders = services.Folders with { Content = content },
        });

        var configs = new ConfigDataReader();
        var street = Road("Street");
        // Has to come before the next line, which asks for the reference under which this config
        // was registered.
        configs.RegisterConfig(street, Guid.NewGuid());
        _street = configs.GetResourceRef<RoadResource>(street);
        DataReaders.Cache.Add<IConfigDataReader>(configs);

        var persistent = new RoadsPersistentModel();
        var transient = new RoadsTransientModel();
        persistent.Initialize();
        transient.Initialize();
        Instancer = new SceneEntityInstancer(configs.GetGlobalConfig<RoadsGlobalConfig>());
        var routines = new SceneObject("Routines").AddComponent<RoutineRunner>();
        foreach (var view in new[] { Built, Preview }) _graphs[view] = new SplineRoadGraph(view, routines, Instancer);
        // The reader gets the same graph objects that Graph returns, through their read-only
        // interface, so it sees changes to the splines without being told.
        Reader = new RoadGraphDataReader(persistent, transient, _graphs.ToDictionary(static pair => pair.Key, static IReadableRoadGraph (pair) => pair.Value));
        Writer = new RoadGraphDataWriter(persistent, transient);
        DataReaders.Cache.Add(Reader);
    }

    public TestHost Host { get; }

    public GameLog Log { get; } = new();

    /// <summary>
    /// Evaluated anew on each enumeration, so it includes what was logged up to then, both in the
    /// game's log, where errors start with "Error", and in the host's own.
    /// </summary>
    public IEnumerable<string> Errors => Log.Lines.Where(static line => line.StartsWith("Error", StringComparison.Ordinal)).Concat(Host.Log.Errors);

    public SceneEntityInstancer Instancer { get; }

    public RoadGraphDataReader Reader { get; }

    public RoadGraphDataWriter Writer { get; }

    public static Vector3 At(float x, float z) => new(x, 0, z);

    public static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"Expected {expected}, found {actual}");

    public SplineRoadGraph Graph(RoadGraphViewType view) => _graphs[view];

    public RoadConfig Road(string name) => Host.Load<RoadConfig>("Road_" + name)!;

    /// <summary>A street through the positions, in the data and in the scene.</summary>
    public Segment Add(RoadGraphViewType view, Vector3[] positions, PlacementSource layer = PlacementSource.UserSpace, SceneObject? template = null)
    {
        // The points come first and name no segment yet; CreateSegment then takes them in.
        var points = Array.ConvertAll(positions, position => Writer.CreatePoint(position, view, layer));
        var segment = Writer.CreateSegment(points, default, view, _street, layer);
        Graph(view).CreateSegment(points, segment, template ?? Host.Load<SceneObject>("Road_Street_Built")!);
        // Needs the spline made on the line above, since the percentage of a point is its place
        // along that spline.
        foreach (var point in points) Writer.SetPointPercentage(point.Id, Reader.GetPercentageAtPoint(point.Id, view), view);
        Writer.SetBoundingBoxOfSegment(segment.Id, Reader.CalculateBoundingBoxOfSegment(segment.Id, view), view);
        return segment;
    }

    public void Contract(Segment segment, float start, float end)
    {
        // The reader takes the end before the start. Both are shares of the full length: 0.1 and
        // 0.7 of a road of 100 leave the stretch from 10 to 70. The points in the data keep their
        // positions.
        var positions = Reader.CalculateContractedPositions(segment, end, start, out var startTangent, out var endTangent);
        Graph(Built).UpdateContractedPositions(positions, startTangent, endTangent, segment);
    }

    public void Dispose()
    {
        Host.Dispose();
        Log.Dispose();
    }
}
