namespace Korvex.Utilities.Scenario.Roads;

/// <summary>A strip along an arc, whose radius and width may change on the way.</summary>
public struct CurveMeshBuilder(Vector2[] directions) : IArcMeshBuilder
{
    private LinearRange _innerRadius = new(1f, 0f);
    private LinearRange _width = new(2f, 0f);
    private Vector4 _startColor = Vector4.One;
    private Vector4 _endColor = Vector4.One;
    private bool _useDebulging;

    public ArcLayout Layout { get; set; } = new(directions);

    public void InnerRadius(float start, float end) => _innerRadius = LinearRange.Between(start, end);

    public void InnerRadius(float radius) => InnerRadius(radius, radius);

    public void Width(float start, float end) => _width = LinearRange.Between(start, end);

    public void Width(float width) => Width(width, width);

    /// <summary>Makes the next strip begin at the outer edge of this one.</summary>
    public void Expand() => _innerRadius += _width;

    public void UniformColor(Vector4 color) => StartEndColor(color, color);

    public void StartEndColor(Vector4 start, Vector4 end)
    {
        _startColor = start;
        _endColor = end;
    }

    /// <summary>V spans the length of the arc in the strip's middle, times the scale.</summary>
    public void UvYByRadius(float scale) =>
        this.UvYByLength((_innerRadius.Start + _width.Start * 0.5f) * scale * MathF.Tau * Layout.SegmentCount / Layout.SinCos.Length);

    public void UseDebulging(bool use) => _useDebulging = use;

    /// <summary>A builder that fills the area between this strip's outer edge and the junction's centre.</summary>
    public readonly JoinCurveMeshBuilder CreateJoinCurveMeshBuilder()
    {
        var outer = _innerRadius + _width;
        var join = new JoinCurveMeshBuilder(Layout.SinCos) { Layout = Layout with { U = default, V = default } };
        join.Radius(outer.Start, outer.Delta);
        join.StartEndColor(_startColor, _endColor);
        join.UseDebulging(_useDebulging);
        return join;
    }

    public readonly (int Vertices, int Triangles) GetVertexCount() => (2 * Layout.SegmentCount + 2, 2 * Layout.SegmentCount);

    public readonly void GenerateGeometry(MeshDataCollector collector)
    {
        if (!collector.CanHandle(GetVertexCount())) throw new ArgumentException(MeshBuilding.OverflowMessage("GetCurveVertexCount"));

        collector.AddStripTriangles(Layout.SegmentCount);
        for (var i = 0; i <= Layout.SegmentCount; i++)
        {
            var t = i / (float)Layout.SegmentCount;
            var color = Layout.Blend(_startColor, _endColor, t);
            collector.AddVertex(Layout.Position(i, RadiusAt(_innerRadius, t)), Layout.Uv(0f, t), color, t);
            collector.AddVertex(Layout.Position(i, RadiusAt(_innerRadius + _width, t)), Layout.Uv(1f, t), color, t);
        }
    }

    private readonly float RadiusAt(LinearRange radius, float t) => _useDebulging ? radius.DebulgedAt(t) : radius.At(t);
}
