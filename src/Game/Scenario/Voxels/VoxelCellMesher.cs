/// <summary>The vertex indices of a cell: its corners A (low x and y), B, C and D, and the crossings between them.</summary>
internal readonly record struct CellVertices(int A, int B, int C, int D, int AB, int AC, int BD, int CD);

/// <summary>
/// Marching squares for one cell at a time. Where the normals of two crossings form a corner, the point at which their
/// tangents meet becomes an extra vertex.
/// </summary>
internal sealed class VoxelCellMesher(List<Vector3> vertices, List<int> triangles, float sharpFeatureLimit)
{
    // Opposite normals have parallel tangents, which never meet.
    private const float ParallelLimit = 0.9999f;

    private Vector2 _min, _max;
    private Crossing _ab, _ac, _bd, _cd;

    public void Add(Voxel a, Voxel b, Voxel c, Voxel d, in CellVertices v)
    {
        _min = a.position;
        _max = d.position;
        _ab = new Crossing(a.XEdgePoint, a.xNormal);
        _ac = new Crossing(a.YEdgePoint, a.yNormal);
        _bd = new Crossing(b.YEdgePoint, b.yNormal);
        _cd = new Crossing(c.XEdgePoint, c.xNormal);
        switch ((a.state ? 1 : 0) | (b.state ? 2 : 0) | (c.state ? 4 : 0) | (d.state ? 8 : 0))
        {
            case 1: AddCornerA(FeatureAtA(), v); break;
            case 2: AddCornerB(FeatureAtB(), v); break;
            case 3: AddPolygon(Inside(_ac, _bd), [v.BD, v.B, v.A, v.AC], fanStart: 2); break;
            case 4: AddCornerC(FeatureAtC(), v); break;
            case 5: AddPolygon(Inside(_ab, _cd), [v.AB, v.A, v.C, v.CD], fanStart: 1); break;
            case 6: AddDiagonalBc(v); break;
            case 7: AddPolygon(Inside(_cd, _bd), [v.BD, v.B, v.A, v.C, v.CD], fanStart: 2); break;
            case 8: AddCornerD(FeatureAtD(), v); break;
            case 9: AddDiagonalAd(v); break;
            case 10: AddPolygon(Inside(_ab, _cd), [v.CD, v.D, v.B, v.AB], fanStart: 3); break;
            case 11: AddPolygon(Inside(_cd, _ac), [v.CD, v.D, v.B, v.A, v.AC], fanStart: 2); break;
            case 12: AddPolygon(Inside(_ac, _bd), [v.AC, v.C, v.D, v.BD]); break;
            case 13: AddPolygon(Inside(_ab, _bd), [v.AB, v.A, v.C, v.D, v.BD], fanStart: 2); break;
            case 14: AddPolygon(Inside(_ab, _ac), [v.AC, v.C, v.D, v.B, v.AB], fanStart: 2); break;
            case 15: AddPolygon(null, [v.A, v.C, v.D, v.B]); break;
        }
    }

    /// <summary>Whether the point is to the right of the directed line.</summary>
    private static bool IsBelow(Vector2 point, Vector2 start, Vector2 end) =>
        (end.X - start.X) * (point.Y - start.Y) - (end.Y - start.Y) * (point.X - start.X) < 0;

    private static Vector2? IfBelow(Vector2? point, Vector2 start, Vector2 end) => point is { } at && IsBelow(at, start, end) ? at : null;

    /// <summary>Whether the second tip reaches into the first. Each tip comes with the crossings before and after it on its outline.</summary>
    private static bool TipsOverlap(Vector2 firstFrom, Vector2 first, Vector2 firstTo, Vector2 secondFrom, Vector2 second, Vector2 secondTo) =>
        IsBelow(second, firstFrom, first)
            ? IsBelow(second, first, firstTo) || IsBelow(first, second, secondTo)
            : IsBelow(second, first, firstTo) && IsBelow(first, secondFrom, second);

    private void AddCornerA(Vector2? feature, in CellVertices v) => AddPolygon(feature, [v.AB, v.A, v.AC], fanStart: 1);

    private void AddCornerB(Vector2? feature, in CellVertices v) => AddPolygon(feature, [v.BD, v.B, v.AB], fanStart: 1);

    private void AddCornerC(Vector2? feature, in CellVertices v) => AddPolygon(feature, [v.AC, v.C, v.CD], fanStart: 1);

    private void AddCornerD(Vector2? feature, in CellVertices v) => AddPolygon(feature, [v.CD, v.D, v.BD], fanStart: 1);

    /// <summary>Two opposite corners are one region when their sharp tips reach each other, and two regions otherwise.</summary>
    private void AddDiagonalBc(in CellVertices v)
    {
        var atB = FeatureAtB();
        var atC = FeatureAtC();
        var isConnected = (atB, atC) switch
        {
            ({ } b, { } c) => TipsOverlap(_ab.Point, b, _bd.Point, _cd.Point, c, _ac.Point),
            ({ } b, null) => IsBelow(b, _cd.Point, _ac.Point),
            (null, { } c) => IsBelow(c, _ab.Point, _bd.Point),
            _ => false,
        };
        if (!isConnected)
        {
            AddCornerB(atB, v);
            AddCornerC(atC, v);
            return;
        }

        var cornerB = new Vector2(_max.X, _min.Y);
        var cornerC = new Vector2(_min.X, _max.Y);
        AddPolygon(IfBelow(Inside(_ab, _ac), cornerC, cornerB), [v.AC, v.C, v.B, v.AB]);
        AddPolygon(IfBelow(Inside(_cd, _bd), cornerB, cornerC), [v.BD, v.B, v.C, v.CD]);
    }

    private void AddDiagonalAd(in CellVertices v)
    {
        var atA = FeatureAtA();
        var atD = FeatureAtD();
        var isConnected = (atA, atD) switch
        {
            ({ } a, { } d) => TipsOverlap(_bd.Point, d, _cd.Point, _ac.Point, a, _ab.Point),
            ({ } a, null) => IsBelow(a, _bd.Point, _cd.Point),
            (null, { } d) => IsBelow(d, _ac.Point, _ab.Point),
            _ => false,
        };
        if (!isConnected)
        {
            AddCornerA(atA, v);
            AddCornerD(atD, v);
            return;
        }

        AddPolygon(IfBelow(Inside(_ab, _bd), _min, _max), [v.AB, v.A, v.D, v.BD]);
        AddPolygon(IfBelow(Inside(_cd, _ac), _max, _min), [v.CD, v.D, v.A, v.AC]);
    }

    // The tip of a single corner is clamped to the far sides of the cell, and dropped when it is behind the corner.
    private Vector2? FeatureAtA() => Feature(_ab, _ac) is { } p && p.X >= _min.X && p.Y >= _min.Y ? Vector2.Clamp(p, _min, _max) : null;

    private Vector2? FeatureAtB() => Feature(_ab, _bd) is { } p && p.X <= _max.X && p.Y >= _min.Y ? Vector2.Clamp(p, _min, _max) : null;

    private Vector2? FeatureAtC() => Feature(_cd, _ac) is { } p && p.X >= _min.X && p.Y <= _max.Y ? Vector2.Clamp(p, _min, _max) : null;

    private Vector2? FeatureAtD() => Feature(_cd, _bd) is { } p && p.X <= _max.X && p.Y <= _max.Y ? Vector2.Clamp(p, _min, _max) : null;

    private Vector2? Inside(Crossing first, Crossing second) =>
        Feature(first, second) is { } p && p.X > _min.X && p.X < _max.X && p.Y > _min.Y && p.Y < _max.Y ? p : null;

    private Vector2? Feature(Crossing first, Crossing second)
    {
        var sharpness = -Vector2.Dot(first.Normal, second.Normal);
        if (sharpness < sharpFeatureLimit || sharpness >= ParallelLimit) return null;
        var tangent = new Vector2(-second.Normal.Y, second.Normal.X);
        var along = Vector2.Dot(first.Normal, first.Point - second.Point) / Vector2.Dot(first.Normal, tangent);
        return float.IsFinite(along) ? second.Point + tangent * along : null;
    }

    /// <summary>Adds a clockwise polygon as a fan: from the feature point, which closes the ring, or else from <paramref name="fanStart"/>.</summary>
    private void AddPolygon(Vector2? feature, ReadOnlySpan<int> ring, int fanStart = 0)
    {
        if (feature is { } point)
        {
            for (var i = 1; i < ring.Length; i++) AddTriangle(vertices.Count, ring[i - 1], ring[i]);
            vertices.Add(new Vector3(point, 0));
            return;
        }

        for (var i = fanStart + 2; i < fanStart + ring.Length; i++) AddTriangle(ring[fanStart], ring[(i - 1) % ring.Length], ring[i % ring.Length]);
    }

    private void AddTriangle(int a, int b, int c) => triangles.AddRange(a, b, c);

    private readonly record struct Crossing(Vector2 Point, Vector2 Normal);
}
