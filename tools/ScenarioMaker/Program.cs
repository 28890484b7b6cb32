/*
 * Checks the requested map names, then opens each map in a test host and looks for its land.
 * SetupFile rewrites every challenge setup in the map's folder from that land and reports whether
 * the road layers were written as well. A map with an unsuitable land is counted and skipped, so
 * the others still get done. The exit code is 2 for an unknown name, 1 if a map was skipped and 0
 * otherwise.
 */
using Korvex.Engine;
using Korvex.Engine.Testing;
using Korvex.Landscape;
using Korvex.ScenarioMaker;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.System.SceneManagement;

// Derives each challenge setup from its land: `dotnet run --project tools/ScenarioMaker`, or with the names of the wanted
// maps in content/Scenarios. Writes the map layers, outlines and camera poses; light and scenery stay as they are.
var content = DataFolders.FindContent();
var scenarios = Path.Combine(content, "Scenarios");
var maps = Directory.GetDirectories(scenarios, "Map_*").Select(static folder => Path.GetFileName(folder)["Map_".Length..]).Order().ToArray();
// Checked before any map is opened, so a mistyped name leaves all files untouched.
if (args.Except(maps).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no map '{unknown}'. The maps are {string.Join(", ", maps)}.");
    return 2;
}

var failures = 0;
foreach (var name in args.Length > 0 ? args : maps)
{
    var folder = Path.Combine(scenarios, $"Map_{name}");
    // The host is disposed at the end of each round, also when the map is skipped, before the next
    // one opens.
    using var test = File.Exists(Path.Combine(folder, $"{name}_Preview.scene")) ? OpenPreview(name) : OpenBareLand(name);
    test.Run(3);

    // Also catches a missing land. SetupFile takes the lawn with Single, which would throw on any
    // other count.
    if (Find.First<LandModel>() is not { Plan.Lawns.Count: 1 } land)
    {
        Console.Error.WriteLine($"{name} was not written: its land must have exactly one lawn.");
        failures++;
        continue;
    }

    var challenge = Path.Combine(content, "balancing", "standard", "ChallengeResource", $"{name}.yaml");
    // Counts the lines that mention an amount, without parsing the YAML; a map without a challenge
    // file has 0. The number goes into the placing of the diorama camera.
    var requirements = File.Exists(challenge) ? File.ReadLines(challenge).Count(static line => line.Contains("Amount:")) : 0;
    foreach (var file in Directory.GetFiles(folder, "Challenge_*.asset"))
    {
        var setup = Path.GetFileNameWithoutExtension(file);
        var settings = test.Load<ChallengeSetupSettings>(setup) ?? throw new InvalidDataException($"{setup}.asset cannot be loaded.");
        // True means that the layers were rewritten too, which needs no further action. The
        // messages below are for setups whose own map content was kept.
        if (SetupFile.Write(file, settings, land, requirements)) continue;
        Console.WriteLine(
            $"{setup} has new outlines, and new cameras unless you had saved your own. "
            + "Open it in the scenario editor and save it, to fit its content to them.");
        if (land.Plan.Streets.Exists(static street => street.IsStored))
            Console.WriteLine("It keeps its roads. If the main street is missing or has changed, clear the map, save it and run this again.");
    }

    Console.WriteLine($"{name}: {Outlines.Area(land.Plan.Lawns[0].Points):F0} m² to build on, {Framing.MeshOf(land).Parts[0].Length / 3} triangles of land");
}

return failures == 0 ? 0 : 1;

static TestHost OpenPreview(string name)
{
    var test = TestHost.OfContent($"{name}_Preview");
    // The scene is ready only once its planted land exists, so the caller's search for the land
    // has to wait for it.
    test.RunUntil(static () => Find.First<PlantedLand>() is not null);
    return test;
}

// A map that the scenario editor created has neither scenery nor a preview scene.
static TestHost OpenBareLand(string name)
{
    var test = TestHost.OfContent(nameof(VantorScenes.Scenario));
    var map = test.Load<MapTerrain>($"Map_{name}") ?? throw new InvalidDataException($"Map_{name}.asset cannot be loaded.");
    var terrain = Find.First<TerrainReferenceContainer>()!;
    terrain.LoadTerrainData(map.TerrainTiles);
    terrain.LoadWater(map.ChallengeWaterTemplate);
    return test;
}
