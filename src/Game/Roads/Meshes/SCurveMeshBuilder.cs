/*
 * Builds a strip of paired vertices along a straight line, with its side offset and width
 * following a sine curve. The setters store ranges, which GenerateGeometry evaluates at each
 * cross-section. Position, V and colour advance evenly, while offset and width use the eased
 * value. MeshDataCollector sizes its buffers with GetVertexCount, so that and GenerateGeometry
 * have to follow the same segment count.
 */
namespace Korvex.Utilities.Scenario.Roads;

/// <summary>A straight strip that eases from one width and side offset to another, between two cross-sections.</summary>
public struct SCurveMeshBuilder(int segmentCount) : IBuildMeshComponent
{
    private Vector3 _start = Vector3.Zero;
    private Vector3 _delta = Vector3.One;
    /// <summary>
    /// Scales both offset and width, so it needs a length of 1 for those to be true distances.
    /// </summary>
    private Vector3 _normal = Vector3.UnitX;
    private LinearRange _offset;
    private LinearRange _width = new(1f, 0f);
    private LinearRange _u = new(0f, 1f);
    private LinearRange _v = new(0f, 1f);
    private Vector4 _startColor = Vector4.UnitX;
    private Vector4 _endColor = Vector4.UnitY;

    public void Positions(Vector3 start, Vector3 end)
    {
        _start = start;
        _delta = end - start;
    }

    public void Offset(float offset) => Offset(offset, offset);

    public void Offset(float start, float end) => _offset = LinearRange.Between(start, end);

    /// <summary>The direction across the strip.</summary>
    public void Normal(Vector3 normal) => _normal = normal;

    public void Width(float width) => Width(width, width);

    public void Width(float start, float end) => _width = LinearRange.Between(start, end);

    public void UvX(Vector2 range, bool flip = false) => _u = flip ? LinearRange.Between(range).Reversed : LinearRange.Between(range);

    public void UvY(float length) => _v = new LinearRange(0f, length);

    public void Colors(Vector4 start, Vector4 end)
    {
        _startColor = start;
        _endColor = end;
    }

    /// <summary>Mirrors the strip and its texture to the other side of the centre line.</summary>
    public void Invert()
    {
        // Works on the values set so far, so call it after Offset and UvX. An offset from 1 to 3
        // becomes -1 to -3, and U from 0 to 1 becomes 1 to 0; the width is symmetrical and needs
        // no change.
        _offset = new LinearRange(-_offset.Start, -_offset.Delta);
        _u = _u.Reversed;
    }

    public readonly (int Vertices, int Triangles) GetVertexCount() => (2 * segmentCount + 2, 2 * segmentCount);

    public readonly void GenerateGeometry(MeshDataCollector collector)
    {
        if (!collector.CanHandle(GetVertexCount())) throw new ArgumentException(MeshBuilding.OverflowMessage("GetCurveVertexCount"));

        collector.AddStripTriangles(segmentCount);
        for (var i = 0; i <= segmentCount; i++)
        {
            var t = i / (float)segmentCount;
            // The easing is flat at both ends, so the edges run parallel to the centre line there.
            // At t = 0.25 it gives about 0.146, which puts a width from 2 to 4 at about 2.29.
            var eased = MeshBuilding.SineEase(t);
            var middle = _start + _delta * t + _normal * _offset.At(eased);
            var half = _normal * (_width.At(eased) * 0.5f);
            var color = Vector4.Lerp(_startColor, _endColor, t);
            collector.AddVertex(middle - half, new Vector2(_u.At(0f), _v.At(t)), color, t);
            collector.AddVertex(middle + half, new Vector2(_u.At(1f), _v.At(t)), color, t);
        }
    }
}
