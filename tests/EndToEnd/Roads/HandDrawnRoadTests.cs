using System.Numerics;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.EndToEnd.Roads;

/// <summary>The shipped tuning against strokes as a hand draws them: with jitter, a slow wobble, and at different speeds.</summary>
public sealed class HandDrawnRoadTests() : BoardTests(new TestBoard())
{
    private const float Tolerance = 4f;
    private const float Slow = 0.4f;
    private const float Fast = 3f;

    /// <summary>All lie north of a street along z = 0, or start on it.</summary>
    private static readonly (string Name, List<Vector2> Line)[] _shapes =
    [
        ("straight", Line(new(-45, 30), new(45, 50))),
        ("wide arc", Arc(new(0, 20), 45, 0, 130)),
        ("half circle", Arc(new(0, 30), 20, 0, 180)),
        ("S-curve", [.. Arc(new(-25, 50), 25, 180, 0), .. Arc(new(25, 50), 25, 180, 360)]),
        ("meander", [.. Enumerable.Range(0, 240).Select(static i => new Vector2(i / 2f - 60, 40 + 8 * MathF.Sin(i / 20f)))]),
        ("round corner", [.. Line(new(-40, 30), new(10, 30)), .. Arc(new(10, 40), 10, -90, 0), .. Line(new(20, 40), new(20, 80))]),
        ("sharp corner", Line(new(-40, 30), new(15, 30), new(15, 75))),
        ("side street", Line(new(0, 1), new(6, 55))),
        ("slanted side street", Line(new(-20, 0), new(20, 48))),
        ("loop round a block",
        [
            .. Line(new(-25, 0), new(-25, 24)), .. Arc(new(-15, 24), 10, 180, 90), .. Line(new(-15, 34), new(15, 34)),
            .. Arc(new(15, 24), 10, 90, 0), .. Line(new(25, 24), new(25, 1)),
        ]),
    ];

    [Theory]
    [InlineData("Lane")]
    [InlineData("Footpath")]
    [InlineData("Street")]
    public void Plausible_strokes_are_accepted_and_follow_the_hand(string type)
    {
        Board.SelectRoad("Street");
        Board.BuildRoad(new(-100, 0), new(100, 0));
        Board.SelectRoad(type);
        var random = new Random(1);
        var report = new List<string>();
        var good = 0;

        foreach (var (name, line) in _shapes)
        {
            foreach (var speed in (float[])[Slow, Fast])
            {
                DrawByHand(line, speed, random);
                var deviation = DeviationFrom(line);
                if (Board.LastValidation == ValidationResult.Success && deviation <= Tolerance) good++;
                report.Add($"{name} at {speed} m a frame: {Board.LastValidation}, {deviation:0.0} m off");
                Board.Cancel();
            }
        }

        TestContext.Current.TestOutputHelper?.WriteLine($"{type}: {good} of 20\n{string.Join('\n', report)}");
        Assert.True(good >= 18, string.Join('\n', report));
    }

    [Fact]
    public void A_stroke_in_leaps_gives_the_same_road_as_one_in_small_steps()
    {
        Vector2[] corners = [new(-70, 20), new(-50, 55), new(-15, 75), new(25, 75), new(60, 55), new(80, 20)];
        Board.DrawRoad(corners);
        var road = Course();
        Board.Cancel();

        Board.Press(corners[0]);
        Board.MoveAlong(corners);
        Board.Release();

        Assert.InRange(DeviationFrom(road), 0, 1);
    }

    private static List<Vector2> Line(params ReadOnlySpan<Vector2> corners) => TestBoard.Trace(0.2f, corners);

    private static List<Vector2> Arc(Vector2 center, float radius, float fromDegrees, float toDegrees) =>
    [
        .. Enumerable.Range(0, 401).Select(i => float.DegreesToRadians(float.Lerp(fromDegrees, toDegrees, i / 400f)))
            .Select(angle => center + radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle))),
    ];

    private void DrawByHand(List<Vector2> line, float metresPerFrame, Random random)
    {
        var phase = random.NextSingle() * MathF.Tau;
        var travelled = 0f;
        var nextFrame = metresPerFrame;
        Board.Press(line[0]);
        for (var i = 1; i < line.Count; i++)
        {
            travelled += Vector2.Distance(line[i - 1], line[i]);
            if (travelled < nextFrame && i < line.Count - 1) continue;

            nextFrame += metresPerFrame;
            var wobble = 0.5f * new Vector2(MathF.Sin(travelled / 5f + phase), MathF.Cos(travelled / 7f + phase));
            Board.MoveTo(line[i] + wobble, new Vector2(random.Next(-2, 3), random.Next(-2, 3)));
        }

        Board.Release();
    }

    /// <summary>The largest distance of the road from the line, or of the line from the road.</summary>
    private float DeviationFrom(List<Vector2> line)
    {
        var road = Course();
        return MathF.Max(Farthest(road, line), Farthest(line, road));

        static float Farthest(List<Vector2> from, List<Vector2> to) => from.Max(a => to.Min(b => Vector2.Distance(a, b)));
    }

    private List<Vector2> Course()
    {
        var stroke = Board.Roads.GetAllSegmentsOfGraph(Preview).Single();
        return [.. Enumerable.Range(0, 301).Select(i => Board.Roads.GetPositionAtPercentage(stroke, i / 300f, true, Preview).ToXz())];
    }
}
