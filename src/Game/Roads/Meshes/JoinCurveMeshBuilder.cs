/*
 * Builds the inside of a road corner as a strip between two rows: an arc whose radius may change
 * along the way, and an inner row that runs through the origin. GenerateGeometry writes the
 * triangles first, counting from the index where its vertices will start, then the arc, then the
 * inner row through AddInnerRow. The index arithmetic relies on that order of rows, and
 * GetVertexCount has to match both.
 */
using Korvex.Quendel.UI;
using Korvex.Vantor.Utilities;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Fills the area between the arc of a corner, the centre lines of its two arms and the mesh's origin.</summary>
public struct JoinCurveMeshBuilder(Vector2[] directions) : IArcMeshBuilder
{
    private LinearRange _radius = new(1f, 1f);
    private Vector4 _startColor = Vector4.One;
    private Vector4 _endColor = Vector4.One;
    private Vector4 _centerColor = Vector4.One;
    private bool _useDebulging;

    public ArcLayout Layout { get; set; } = new(directions);

    /// <summary>
    /// The second argument is a change, not an end value: (2, 1) runs from 2 to 3.
    /// </summary>
    public void Radius(float start, float delta) => _radius = new LinearRange(start, delta);

    public void UniformColor(Vector4 color) => _startColor = _endColor = _centerColor = color;

    public void StartEndColor(Vector4 start, Vector4 end)
    {
        _startColor = start;
        _endColor = end;
    }

    public void CenterColor(Vector4 color) => _centerColor = color;

    public void UvXHalf(Vector2 range) => this.UvX(range with { Y = (range.X + range.Y) * 0.5f });

    public void UvYByRadius(float scale) => this.UvYByLength(_radius.Start * scale * MathF.PI);

    public void UseDebulging(bool use) => _useDebulging = use;

    public readonly (int Vertices, int Triangles) GetVertexCount()
    {
        // An odd segment count gets one more triangle and inner vertex, so that the inner row has
        // a middle vertex to put on the origin. With 3 segments there are 7 triangles and 9
        // vertices, 4 on the arc and 5 inside.
        var triangles = 2 * Layout.SegmentCount + Layout.SegmentCount % 2;
        return (triangles + 2, triangles);
    }

    public readonly void GenerateGeometry(MeshDataCollector collector)
    {
        if (!collector.CanHandle(GetVertexCount()))
        {
            throw new ArgumentException(
                "You are trying to add more vertices or indies than are left in your allocated array!\n" +
                "Please make sure you use GetCurveVertexCount to get the correct amount of Vertices/Triangles!");
        }

        var count = Layout.SegmentCount;
        var arc = collector.CurrentVertex;
        var inner = arc + count + 1;
        for (var i = 0; i < count; i++)
        {
            collector.AddTriangle(arc + i, inner + i, inner + i + 1);
            collector.AddTriangle(arc + i, inner + i + 1, arc + i + 1);
        }

        if (count % 2 == 1) collector.AddTriangle(arc + count, inner + count, inner + count + 1);

        for (var i = 0; i <= count; i++)
        {
            var t = i / (float)count;
            // For a radius from 2 to 4, the debulged value at t = 0.5 is about 2.71 instead of 3.
            var radius = _useDebulging ? _radius.DebulgedAt(t) : _radius.At(t);
            collector.AddVertex(Layout.Position(i, radius), Layout.Uv(0f, t), Layout.Blend(_startColor, _endColor, t), t);
        }

        AddInnerRow(collector, count + count % 2);
    }

    // Runs in along one arm's centre line and out along the other's.
    private readonly void AddInnerRow(MeshDataCollector collector, int last)
    {
        var start = PointOnCenterLine(Layout.Direction(0));
        var end = PointOnCenterLine(Layout.Direction(Layout.SegmentCount));
        var half = last / 2;
        for (var i = 0; i <= last; i++)
        {
            // Falls from 1 at the first arm's end to 0 at the origin and rises again: for last = 4
            // it is 1, 0.5, 0, 0.5, 1.
            var outwards = Math.Abs(i - half) / (float)half;
            collector.AddVertex(
                (i < half ? start : end) * outwards,
                Layout.Uv(1f - 0.5f * outwards, i / (float)last),
                Vector4.Lerp(_centerColor, i < half ? _startColor : _endColor, outwards));
        }
    }

    private readonly Vector3 PointOnCenterLine(Vector2 direction)
    {
        // Intersects the radial line through the arc's centre with the arm's centre line, which
        // passes through the origin at right angles to the direction. A centre of (5, 5) and a
        // direction of (-1, 0) give (0, 5).
        var center = Layout.Center.ToXz();
        return new Line2d(center, center + direction).Collision(new Line2d(direction, 0f)).ToHorizontalVec3();
    }
}
