/*
 * Runs CreateGameCoreModelStep inside a test host and checks the CoreDataModel that it puts into
 * the runtime cache. The constructor ties the current challenge, its balancing entry and a proxy
 * asset provider to one setup object, whose map texts a test writes by reflection. Load and Run
 * then drive the step until one of its two callbacks has fired; Load also demands success and
 * returns the cached model. Cache, setup and error outlive a single run, so a test that loads
 * twice removes the cached model in between.
 */
using System.Reflection;
using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Startup.ScenarioSteps;
using Korvex.Vantor.Utilities.Constants;
using Korvex.Vantor.Utilities.Serialization;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Tests.Scenario;

/// <summary>The initial content of a design.</summary>
public sealed class CoreModelTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly TestHost _test = TestHost.OfContent("Gallery");
    private readonly RuntimeDataCache _cache = new();
    /// <summary>
    /// xUnit builds the class anew for each case, so each case has its own challenge id.
    /// </summary>
    private readonly ResourceRef<ChallengeResource> _challenge = ResourceRef<ChallengeResource>.Of(Guid.NewGuid());
    private readonly ChallengeSetupSettings _setup = new();
    /// <summary>
    /// Set by the step's failure callback and not cleared, so the wait condition of a later run in
    /// the same test would already hold.
    /// </summary>
    private string? _error;

    public CoreModelTests()
    {
        DataReaders.Cache.Add<IConfigDataReader>(new ConfigDataReader());
        var challenges = new ChallengesTransientModel { CurrentChallenge = new ChallengeData { ResourceRef = _challenge } };
        DataReaders.Cache.Add(new ChallengesDataReader(challenges));
        Balancing.Init(LoggerProvider.Get<CoreModelTests>(),
        [
            new ChallengeResource
            {
                Id = new ResourceId { Guid = _challenge.Guid }, Name = "Test", ChallengeSetup = new AssetResource { AssetId = "setup" },
                Map = new AssetResource { AssetId = "map" },
            },
        ]);
        // The created proxy implements the interface and also derives from OneSetup, which is why
        // the cast reaches the property.
        var assets = DispatchProxy.Create<IVantorAssetProvider, OneSetup>();
        ((OneSetup)(object)assets).Setup = _setup;
        Assets.Mock(assets);
    }

    public void Dispose()
    {
        _test.Dispose();
        _log.Dispose();
    }

    /// <summary>
    /// The number of points tells which text was loaded: the map has one, the challenge's layer
    /// two. With both present the layer wins, and with neither the graph is empty.
    /// </summary>
    [Theory]
    [InlineData("", "", 0, false)]
    [InlineData("whole", "", 1, false)]
    [InlineData("whole", "challenge", 2, true)]
    public void A_new_design_begins_with_the_challenges_layer_or_the_whole_map(string map, string layer, int points, bool isLayer)
    {
        Write("_mapContentJson", map.Length > 0 ? MapOf(1) : "");
        Write("_challengeContentJson", layer.Length > 0 ? MapOf(2) : "");

        var model = Load();

        Assert.Equal(points, model.MapData.PersistentModel.RoadsPersistentModel.Graphs[RoadGraphViewType.Default].Points.Count);
        Assert.Equal(isLayer, model.MapData.TransientModel.RoadTransientModel.RoadSubscenesMapDataFormat);
        var layers = model.PlacementSourceModel.TransientModel;
        // The masks are compared as numbers: roads allow the bits 1 and 4 (5), structures and
        // deletion bit 1 alone, whichever text was loaded.
        Assert.Equal((PlacementSource.UserSpace, 5, 1, 1), (layers.CurrentSource, (int)layers.CanEditRoads, (int)layers.CanEditStructures, (int)layers.CanDelete));
    }

    /// <summary>
    /// The save holds two points while the setup is changed to three, so the count shows whether a
    /// load came from the save or started again from the setup.
    /// </summary>
    [Fact]
    public void A_saved_design_resumes_and_a_damaged_one_is_set_aside()
    {
        Write("_challengeContentJson", MapOf(2));
        Load();
        _cache.PersistModel<CoreDataModel>(ProjectPaths.GetChallengeSavePath(_challenge));
        // Without this the next result could come from memory and prove nothing about the file.
        _cache.Remove<CoreDataModel>();
        Write("_challengeContentJson", MapOf(3));

        var resumed = Load();
        Assert.Equal(2, resumed.MapData.PersistentModel.RoadsPersistentModel.Graphs[RoadGraphViewType.Default].Points.Count);
        Assert.False(resumed.MapData.TransientModel.RoadTransientModel.RoadSubscenesMapDataFormat);

        _cache.Remove<CoreDataModel>();
        var save = EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.GetChallengeSavePath(_challenge));
        // JSON that breaks off inside an array, as after an interrupted write.
        File.WriteAllText(save, "{ \"MapData\": [");
        Assert.Equal(3, Load().MapData.PersistentModel.RoadsPersistentModel.Graphs[RoadGraphViewType.Default].Points.Count);
        // Searches the whole folder, because the damaged text has to survive but the name of its
        // file is left open.
        Assert.Contains(Directory.GetFiles(Path.GetDirectoryName(save)!), static file => File.ReadAllText(file).StartsWith("{ \"MapData\": [", StringComparison.Ordinal));
    }

    [Fact]
    public void An_unreadable_map_fails_the_step_and_leaves_no_partial_model()
    {
        // Well-formed JSON with a number where an object belongs, so it is the mapping to the
        // model that fails.
        Write("_mapContentJson", "{ \"RoadsPersistentModel\": 7 }");

        Run();

        Assert.NotNull(_error);
        Assert.False(_cache.Contains<CoreDataModel>());
    }

    private static string MapOf(int points)
    {
        var map = new ChallengeMapDataModel();
        var graph = map.RoadsPersistentModel.Graphs[RoadGraphViewType.Default];
        for (var i = 0; i < points; i++)
        {
            var id = graph.CommitAndGetNextPointId(PlacementSource.ChallengeSpace);
            graph.Points.Add(id, new Point(id, default, SegmentId.INVALID));
        }

        return SerializationUtils.SerializeToString(map);
    }

    /// <summary>
    /// The fields are private and found by name; a renamed field gives null here and fails the
    /// test.
    /// </summary>
    private void Write(string field, string text) =>
        typeof(ChallengeSetupSettings).GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(_setup, text);

    private CoreDataModel Load()
    {
        Run();
        Assert.Null(_error);
        return _cache.GetModel<CoreDataModel>();
    }

    private void Run()
    {
        var isDone = false;
        new CreateGameCoreModelStep(_cache, static _ => { }, LoggerProvider.Get<CoreModelTests>(), _ => isDone = true, (_, error) => _error = error.Message).Execute();
        // The asset provider answers with a task, so the host is run on until success or failure
        // has been reported.
        _test.RunUntil(() => isDone || _error is not null);
    }

    /// <summary>
    /// Public and not sealed because DispatchProxy derives a type from it at run time.
    /// </summary>
    public class OneSetup : DispatchProxy
    {
        public ChallengeSetupSettings? Setup { get; set; }

        /// <summary>
        /// Ignores which asset is asked for, and throws with the method's name on a call other than
        /// LoadAssetAsync.
        /// </summary>
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args) =>
            targetMethod!.Name == nameof(IVantorAssetProvider.LoadAssetAsync) ? Task.FromResult(Setup) : throw new NotSupportedException(targetMethod.Name);
    }
}
