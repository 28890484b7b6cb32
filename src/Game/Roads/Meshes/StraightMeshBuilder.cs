/*
 * Builds a strip of paired vertices between two points, with width, UVs and colours changing
 * linearly along it. StartAndEnd and Normal have to be called before the builder is submitted,
 * because their zero defaults collapse the strip. GenerateGeometry adds the triangles first and
 * then segments + 1 cross-sections, left vertex before right.
 */
namespace Korvex.Utilities.Scenario.Roads;

/// <summary>A straight strip with a colour at each corner. Its left edge lies on the side of the normal.</summary>
public struct StraightMeshBuilder(int segments) : IBuildMeshComponent
{
    private Vector3 _start;
    private Vector3 _delta;
    private Vector3 _normal;
    /// <summary>
    /// Holds the distance from the centre line to an edge: Size(4) stores 2, and the default of 1
    /// makes a strip 2 wide.
    /// </summary>
    private LinearRange _halfSize = new(1f, 0f);
    private LinearRange _u = new(0.5f, 0.5f);
    /// <summary>
    /// V stays 0 along the whole strip until UvY is called.
    /// </summary>
    private LinearRange _v;
    private (Vector4 Start, Vector4 End) _leftColors = (Vector4.One, Vector4.One);
    private (Vector4 Start, Vector4 End) _rightColors = (Vector4.One, Vector4.One);

    public void StartAndEnd(Vector3 start, Vector3 end)
    {
        _start = start;
        _delta = end - start;
    }

    public void Size(float size) => Size(size, size);

    public void Size(float start, float end) => _halfSize = LinearRange.Between(start * 0.5f, end * 0.5f);

    public void UvX(Vector2 range) => _u = LinearRange.Between(range);

    public void UvXInverted(Vector2 range) => _u = LinearRange.Between(range.Y, range.X);

    public void UvY(Vector2 range) => _v = LinearRange.Between(range);

    public void UvY(float length) => _v = new LinearRange(0f, length);

    /// <summary>The direction across the strip.</summary>
    public void Normal(Vector3 normal) => _normal = normal;

    public void UniformColor(Vector4 color) => Colors(color, color, color, color);

    public void StartEndColor(Vector4 start, Vector4 end) => Colors(start, start, end, end);

    public void LeftRightColor(Vector4 left, Vector4 right) => Colors(left, right, left, right);

    public void Colors(Vector4 startLeft, Vector4 startRight, Vector4 endLeft, Vector4 endRight)
    {
        // Regrouped by edge, because each edge blends from its own start colour to its own end
        // colour.
        _leftColors = (startLeft, endLeft);
        _rightColors = (startRight, endRight);
    }

    public readonly (int Vertices, int Triangles) GetVertexCount() => (2 * segments + 2, 2 * segments);

    public readonly void GenerateGeometry(MeshDataCollector collector)
    {
        if (!collector.CanHandle(GetVertexCount())) throw new IndexOutOfRangeException(MeshBuilding.OverflowMessage("GetStraightVertexCount"));

        // Reversed because the vertex on the normal's side comes first in each pair; this keeps
        // the triangles facing the same way as in a strip that starts with the other side.
        collector.AddStripTriangles(segments, isReversed: true);
        for (var i = 0; i <= segments; i++)
        {
            var t = i / (float)segments;
            var middle = _start + _delta * t;
            var half = _normal * _halfSize.At(t);
            collector.AddVertex(middle + half, new Vector2(_u.At(0f), _v.At(t)), Vector4.Lerp(_leftColors.Start, _leftColors.End, t), t);
            collector.AddVertex(middle - half, new Vector2(_u.At(1f), _v.At(t)), Vector4.Lerp(_rightColors.Start, _rightColors.End, t), t);
        }
    }
}
