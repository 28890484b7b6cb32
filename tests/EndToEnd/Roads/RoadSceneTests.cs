using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Constants;
using Newtonsoft.Json.Linq;

namespace Korvex.Vantor.EndToEnd.Roads;

public sealed class RoadSceneTests
{
    [Fact]
    public void Junctions_meet_the_strips_of_curved_roads_after_edits_and_after_a_reload()
    {
        using var board = new TestBoard();
        board.SelectRoad("Street");
        board.BuildRoad([.. Enumerable.Range(-8, 17).Select(static i => new Vector2(MathF.Sin(i * 0.15f), MathF.Cos(i * 0.15f) - 1) * 50)]);
        board.SelectRoad("Lane");
        board.BuildRoad(new(0, 40), new(0, -50));
        AssertNoGaps(strips: 4);

        board.Reload();

        AssertNoGaps(strips: 4);
        Assert.Empty(board.Errors);

        static void AssertNoGaps(int strips)
        {
            var arms = Find.All<NodeInstance>(includeInactive: false).SelectMany(ArmsOf).ToList();
            var splines = Find.All<RoadStrip>().Select(static strip => strip.GetComponent<SplineLine>()!.Spline).ToList();
            Assert.Equal(strips, splines.Count);
            foreach (var end in splines.SelectMany(static line => new[] { new ArmEnd(line[0], line.TangentAt(0)), new ArmEnd(line[line.Count - 1], -line.TangentAt(1)) }))
                Assert.Contains(arms, arm => Vector2.Distance(arm.Position.ToXz(), end.Position.ToXz()) < 0.01f && Vectors.Angle(arm.Direction, end.Direction) < 0.2f);
        }
    }

    [Theory]
    [InlineData("Points")]
    [InlineData("Segments")]
    public void A_save_whose_roads_lack_a_record_is_set_aside(string records)
    {
        using var board = new TestBoard();
        board.BuildRoad(new(-30, 0), new(30, 0));
        var saves = EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        board.Game.Restart();
        var save = Assert.Single(Directory.GetFiles(saves));
        var design = JObject.Parse(File.ReadAllText(save));
        design.SelectToken("MapData.PersistentModel.RoadsPersistentModel.Graphs.Default." + records)!.Last!.Remove();
        var damaged = design.ToString();
        File.WriteAllText(save, damaged);

        board.Game.Start();

        Assert.Empty(board.Segments);
        Assert.Single(board.Errors, static error => !error.Contains("ErrorsService", StringComparison.Ordinal));
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(saves), file => file != save)));
    }

    /// <summary>Where the arm matrices put the anchors of the shared mesh.</summary>
    private static IEnumerable<ArmEnd> ArmsOf(NodeInstance junction)
    {
        var block = new PropertyBlock();
        junction.GetComponent<MeshRenderer>()!.GetBlock(block);
        return junction.Node!.ReferenceAngles.Select((reference, arm) =>
        {
            var matrix = block.GetMatrix($"_Road{arm + 1}Matrix");
            return new ArmEnd(Vector3.Transform(reference.AsAnchor, matrix), Vector3.TransformNormal(reference.Forward, matrix));
        });
    }
}
