/*
 * Builds a triangle fan that fills the space between an arc and its outer corner. Callers set the
 * layout, radius, UV range and colours, then submit the builder to a MeshDataCollector, which
 * calls GetVertexCount to size its buffers and GenerateGeometry to fill them. The two methods must
 * agree on their counts.
 */
using Korvex.Quendel.UI;
using Korvex.Vantor.Utilities;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>A fan between an arc and the corner where the tangents at its two ends meet. Not used by the game.</summary>
public struct CurveToRectBuilder(Vector2[] directions) : IArcMeshBuilder
{
    private Vector4 _startColor = Vector4.One;
    private Vector4 _cornerColor = Vector4.One;
    private Vector4 _endColor = Vector4.One;

    public ArcLayout Layout { get; set; } = new(directions);

    public float Radius { get; set; } = 1f;

    public void UniformColor(Vector4 color) => Colors(color, color, color);

    /// <summary>
    /// The corner gets the average of the two colours, so a different one has to be set with
    /// CornerColor afterwards.
    /// </summary>
    public void StartEndColor(Vector4 start, Vector4 end) => Colors(start, (start + end) * 0.5f, end);

    public void Colors(Vector4 start, Vector4 corner, Vector4 end)
    {
        _startColor = start;
        _cornerColor = corner;
        _endColor = end;
    }

    public void CornerColor(Vector4 color) => _cornerColor = color;

    /// <summary>Centred on 0, unlike that of the other arc builders.</summary>
    public void UvYByLength(float length) => this.UvY(new Vector2(-length, length) * 0.5f);

    /// <summary>
    /// Reads Radius at the time of the call, so set that first; a radius of 2 and a scale of 1 give
    /// a length of about 6.28.
    /// </summary>
    public void UvYByRadius(float scale) => UvYByLength(Radius * scale * MathF.PI);

    /// <summary>The corner for a radius of 1; zero when the tangents are parallel.</summary>
    public readonly Vector3 CornerOffset() =>
        new Line2d(Layout.Direction(0), 1f).Collision(new Line2d(Layout.Direction(Layout.SegmentCount), 1f)).ToHorizontalVec3();

    public readonly (int Vertices, int Triangles) GetVertexCount() => (Layout.SegmentCount + 2, Layout.SegmentCount);

    public readonly void GenerateGeometry(MeshDataCollector collector)
    {
        if (!collector.CanHandle(GetVertexCount())) throw new IndexOutOfRangeException(MeshBuilding.OverflowMessage("GetCurveVertexCount"));

        var corner = collector.CurrentVertex;
        // The indices refer to vertices that are added below: the corner comes first and arc point
        // i sits at corner + 1 + i. With 2 segments and corner 0 this gives (0, 2, 1) and (0, 3,
        // 2).
        for (var i = 1; i <= Layout.SegmentCount; i++) collector.AddTriangle(corner, corner + i + 1, corner + i);

        collector.AddVertex(Layout.Center + CornerOffset() * Radius, Layout.Uv(1f, 0.5f), _cornerColor);
        for (var i = 0; i <= Layout.SegmentCount; i++)
        {
            var t = i / (float)Layout.SegmentCount;
            collector.AddVertex(Layout.Position(i, Radius), Layout.Uv(0f, t), Layout.Blend(_startColor, _endColor, t));
        }
    }
}
