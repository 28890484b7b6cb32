using Korvex.Engine;
using Korvex.Engine.Content;

namespace Korvex.Vantor.Tests.Scenario;

public sealed class ScenarioRuleTests : IDisposable
{
    private const string Stage = """
        objects:
        - name: Terrain
          components:
          - type: TerrainReferenceContainer
            _terrainReferences: [{ at: A }, { at: B }, { at: C }, { at: D }, { at: E }]
            _topLeftQuadrant: { at: A }
            _topRightQuadrant: { at: B }
            _bottomLeftQuadrant: { at: C }
            _bottomRightQuadrant: { at: D }
          children:
          - { name: A, components: [TerrainCollider] }
          - { name: B, components: [TerrainCollider] }
          - { name: C, components: [TerrainCollider] }
          - { name: D, components: [TerrainCollider] }
          - { name: E, components: [TerrainCollider] }
        """;

    private readonly TestHost _test = new();
    private readonly TemporaryFolder _content = new();

    public ScenarioRuleTests() => Write("project.yaml", "scenes: []");

    public void Dispose()
    {
        _test.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData("1 2 3 4 5", null)]
    [InlineData("1 2 3 4", "a map has 5 tiles, not 4")]
    [InlineData("1 2 3 4 2", "the heights of B are used twice")]
    public void A_map_fits_the_scenarios_scene(string tiles, string? fault)
    {
        for (var i = 1; i <= 5; i++)
        {
            using var file = File.Create(_content.File($"{i}.terrain"));
            new Engine.Terrain.TerrainData(new(800, 100, 800)).Write(file);
        }

        Write("Scenario.scene", Stage);
        Write("Map.asset", $"type: MapTerrain\n_terrainTiles: [{string.Join(", ", tiles.Split(' ').Select(static t => $"{{ asset: \"{t}\" }}"))}]");

        AssertFault(fault);
    }

    [Theory]
    [InlineData("TiltMin: 20", null)]
    [InlineData("PinchSwapThreshold: 1", "prevents zooming out")]
    [InlineData("ZoomMin: 0.9", "the zoom at structures")]
    [InlineData("TiltMax: 25", "the tilt range must be increasing")]
    public void A_camera_never_gets_stuck(string setting, string? fault)
    {
        Write("Camera.asset", $"type: GlobalCameraConfig\n{setting}");

        AssertFault(fault);
    }

    [Theory]
    [InlineData("Default", null, null)]
    [InlineData("Terrace", 0.5f, null)]
    [InlineData("Custom", 3f, null)]
    [InlineData("Terrace", null, "needs _snapPoints")]
    [InlineData("Terrace", 1f, "do not fit the plot")]
    [InlineData("TerraceCornerLeft", 0.5f, "do not fit the plot")]
    public void Snap_points_exist_and_fit_the_plot(string behaviour, float? halfWidth, string? fault)
    {
        var points = halfWidth is null ? "" : FormattableString.Invariant($$"""
            _snapPoints:
            - { TileX: {{-halfWidth}}, TileZ: 0.5, Normal: [-1, 0, 0], DirectionToFrontSide: [0, 0, 1] }
            - { TileX: {{halfWidth}}, TileZ: 0.5, Normal: [1, 0, 0], DirectionToFrontSide: [0, 0, 1] }
            """);
        Write("House.asset", $"type: StructureConfig\n_snappingBehaviour: {behaviour}\n{points}");

        AssertFault(fault);
    }

    [Theory]
    [InlineData(3, null)]
    [InlineData(5, "the plot has 5 x 3 tiles, but its model has the size of 3 x 3")]
    public void A_plot_has_the_size_of_its_model(int width, string? fault)
    {
        File.Copy(Path.Combine(DataFolders.FindContent(), "Models", "Plots", "Plot_Bakery.glb"), _content.File("Plot.glb"));
        Write("Tuning.asset", "type: StructuresGlobalConfig\n_tileSizeInMetres: 4");
        Write("Bakery.asset", $"type: StructureConfig\n_structureTemplateAssetReference: {{ asset: Plot }}\n_tileWidth: {width}\n_tileLength: 3");

        AssertFault(fault);
    }

    [Fact]
    public void A_challenge_has_a_sky()
    {
        Write("Challenge.asset", "type: ChallengeSetupSettings\n_challengeEnvironmentSettings: { _skyProfile: null }");

        AssertFault("no _skyProfile");
    }

    private void Write(string name, string text) => File.WriteAllText(_content.File(name), text);

    private void AssertFault(string? fault)
    {
        var problems = new ContentCheck(ContentCatalogue.Read(_content.Path, new ContentProblems())).Run();

        if (fault is null) Assert.Empty(problems);
        else Assert.Contains(fault, Assert.Single(problems).ToString());
    }
}
