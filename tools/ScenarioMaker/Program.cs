using Korvex.Engine;
using Korvex.Engine.Testing;
using Korvex.Landscape;
using Korvex.ScenarioMaker;

// Derives each challenge setup from its land: `dotnet run --project tools/ScenarioMaker`, or with the names of the wanted
// maps in content/Scenarios. Writes the map layers, outlines and camera poses; light and scenery stay as they are.
var content = DataFolders.FindContent();
foreach (var folder in Directory.EnumerateDirectories(Path.Combine(content, "Scenarios"), "Map_*").Order())
{
    var name = Path.GetFileName(folder)["Map_".Length..];
    if ((args.Length > 0 && !args.Contains(name)) || !File.Exists(Path.Combine(folder, $"{name}_Preview.scene"))) continue;

    using var test = TestHost.OfContent($"{name}_Preview");
    test.RunUntil(static () => Find.First<PlantedLand>() is not null);
    test.Run(3);

    var land = Find.First<LandModel>()!;
    if (land.Plan.Lawns.Count == 0) continue;
    var challenge = Path.Combine(content, "balancing", "standard", "ChallengeResource", $"{name}.yaml");
    var requirements = File.Exists(challenge) ? File.ReadLines(challenge).Count(static line => line.Contains("Amount:")) : 0;
    foreach (var setup in Directory.GetFiles(folder, "Challenge_*.asset")) SetupFile.Write(setup, land, requirements);
    Console.WriteLine($"{name}: {Outlines.Area(land.Plan.Lawns[0].Points):F0} m² to build on, {Framing.MeshOf(land).Parts[0].Length / 3} triangles of land");
}
