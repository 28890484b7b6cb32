namespace Korvex.Utilities.Scenario.Roads.MeshBuilder;

/// <summary>A fan around a centre: the rounded end of a road, a median or a sidewalk.</summary>
public struct CapMeshBuilder(Vector2[] directions) : IArcMeshBuilder
{
    private Vector4 _color = Vector4.One;
    private bool _useHalfResolution;

    public ArcLayout Layout { get; set; } = new(directions);

    public float Radius { get; set; } = 1f;

    private readonly int Step => _useHalfResolution && Layout.SegmentCount % 2 == 0 ? 2 : 1;

    public void StartPosition(Vector3 center) => this.Center(center);

    /// <summary>Uses every second direction, when the segment count is even.</summary>
    public void HalfResolution(bool use) => _useHalfResolution = use;

    public void UniformColor(Vector4 color) => _color = color;

    /// <summary>The centre takes the middle of the range, the rim its end.</summary>
    public void UvXHalf(Vector2 range) => this.UvX(range with { X = (range.X + range.Y) * 0.5f });

    /// <summary>Turns a curve builder into a ring around this cap.</summary>
    public readonly void SetCurveMeshBuilder(ref CurveMeshBuilder curve)
    {
        curve.StartSegmentPercent(Layout.SegmentsStart / (float)Layout.SinCos.Length);
        curve.SegmentRangePercent(Layout.SegmentCount / (float)Layout.SinCos.Length);
        curve.InnerRadius(Radius);
        curve.Center(Layout.Center);
        curve.WeightFunction(Layout.WeightFunction);
        curve.UniformColor(_color);
    }

    public readonly (int Vertices, int Triangles) GetVertexCount() => (Layout.SegmentCount / Step + 2, Layout.SegmentCount / Step);

    public readonly void GenerateGeometry(MeshDataCollector collector)
    {
        if (!collector.CanHandle(GetVertexCount()))
            throw new IndexOutOfRangeException(MeshBuilding.OverflowMessage("GetCapVertexCount", indent: ""));

        var center = collector.CurrentVertex;
        for (var i = 1; i <= Layout.SegmentCount / Step; i++) collector.AddTriangle(center, center + i, center + i + 1);

        collector.AddVertex(Layout.Center, Layout.Uv(0f, 0.5f), _color);
        for (var i = 0; i <= Layout.SegmentCount; i += Step)
            collector.AddVertex(Layout.Position(i, Radius), Layout.Uv(1f, i / (float)Layout.SegmentCount), _color);
    }
}
