/*
 * Checks the builders that write the curved pieces of a junction mesh. A builder is given its arc,
 * submitted to a collector, and writes its vertices and triangles when GetMesh is called; until
 * then its settings can still change.
 */
using System.Numerics;
using Korvex.Utilities.Scenario.Roads;
using Korvex.Utilities.Scenario.Roads.MeshBuilder;
using static Korvex.Vantor.Tests.Roads.RoadScene;

namespace Korvex.Vantor.Tests.Roads;

public sealed class MeshBuilderTests
{
    private static readonly Vector2[] _circle = BuildNodeMesh.GetSinCosForSegments(32);

    /// <summary>
    /// A curve has two vertices per step, so 8 segments give 9 pairs and 16 triangles, while a cap
    /// is a fan around one centre. The coarse cap halves 8 segments to 4 but keeps all 9, since an
    /// odd number cannot be halved evenly.
    /// </summary>
    [Theory]
    [InlineData("curve", 8, 18, 16)]
    [InlineData("join", 8, 18, 16)]
    [InlineData("join", 9, 21, 19)]
    [InlineData("cap", 8, 10, 8)]
    [InlineData("coarse cap", 8, 6, 4)]
    [InlineData("coarse cap", 9, 11, 9)]
    [InlineData("corner", 8, 10, 8)]
    public void Builders_write_exactly_their_declared_counts_with_triangles_that_face_up(string kind, int segments, int vertices, int triangles)
    {
        var layout = new ArcLayout(_circle) { SegmentCount = segments, Center = At(-5, -5) };
        var cap = new CapMeshBuilder(_circle) { Layout = layout };
        cap.HalfResolution(kind == "coarse cap");
        IBuildMeshComponent builder = kind switch
        {
            "curve" => new CurveMeshBuilder(_circle) { Layout = layout },
            "join" => new JoinCurveMeshBuilder(_circle) { Layout = layout },
            "corner" => new CurveToRectBuilder(_circle) { Layout = layout },
            _ => cap,
        };
        var collector = new MeshDataCollector(10);
        collector.Submit(builder);

        var mesh = collector.GetMesh("Piece");

        Assert.Equal((vertices, vertices, 3 * triangles), (mesh.Positions.Length, collector.CurrentVertex, mesh.Parts[0].Length));
        var at = mesh.Positions;
        Assert.All(mesh.Parts[0].Chunk(3), t => Assert.True(Vector3.Cross(at[t[1]] - at[t[0]], at[t[2]] - at[t[0]]).Y > 0));
        // The collector's arrays are filled exactly to the declared counts, so writing the same
        // piece once more has to run over their end.
        Assert.Contains("allocated array", Assert.ThrowsAny<SystemException>(() => builder.GenerateGeometry(collector)).Message);
    }

    /// <summary>
    /// A quarter of 32 segments makes 8 steps, and inner vertices have even indices: 0 is the
    /// start, 8 the middle and 16 the end. Even interpolation would give middle radii of 4 and 2;
    /// debulging takes 0.293 off both.
    /// </summary>
    [Theory]
    [InlineData(5, 3.707f)]
    [InlineData(1, 1.707f)]
    public void A_debulged_ring_stays_near_its_smaller_radius(float endRadius, float middleRadius)
    {
        var curve = new CurveMeshBuilder(_circle);
        curve.StartSegmentPercent(0.75f);
        curve.SegmentRangePercent(0.25f);
        curve.InnerRadius(3, endRadius);
        curve.UseDebulging(true);
        var collector = new MeshDataCollector(10);
        collector.Submit(curve);
        curve.Expand();

        var positions = collector.GetMesh("Ring").Positions;

        AssertNear(At(-3, 0), positions[0]);
        Assert.Equal(middleRadius, positions[8].Length(), 0.001f);
        AssertNear(At(0, endRadius), positions[16]);
    }
}
