using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Reduces a mesh by quadric-error edge collapses. Vertices keep their own normals and colours and only move onto a neighbour, and
/// edges where attributes change resist moving, so painted patterns survive. Each separate piece of the mesh, such as a flower or a
/// clock, keeps most of its area and with it its colour, unless it is too thin to be seen. Works on plain arrays, on any thread.
/// </summary>
public sealed class MeshSimplifier
{
    private const float WeldsPerMetre = 1000;
    private const float SeamWeight = 2;

    /// <summary>The share of its area that a piece may lose.</summary>
    private const float AreaToSpare = 0.35f;

    /// <summary>Pieces that are thinner than this share of the tolerance are dropped.</summary>
    private const float Thinness = 0.3f;

    /// <summary>The share of its thickness by which a piece's surface may move.</summary>
    private const float Leeway = 0.5f;

    /// <summary>A piece without this thickness in metres is an open sheet.</summary>
    private const float ThinnestPlate = 0.01f;

    /// <summary>The side of a square, in tolerances: the larger a surface is above that, the less it may move.</summary>
    private const float LargeSurface = 10;

    private const int Several = -1;
    private const int Unknown = -2;

    private readonly List<Vector3> _points = [];

    /// <summary>For each vertex, the welded point that it currently sits on.</summary>
    private readonly int[] _pointOf;

    /// <summary>For each point, a number that it shares with all points of the same connected piece.</summary>
    private readonly int[] _pieceOf;

    /// <summary>For each point its vertex, or -1 where several vertices with different attributes meet.</summary>
    private readonly int[] _smoothVertexOf;

    private readonly float[] _thicknesses;

    /// <summary>For each piece, how far its surface may move at any tolerance; infinite for open sheets, which have no back.</summary>
    private readonly float[] _leeways;

    private readonly float[] _spareAreas;
    private readonly Quadric[] _quadrics;
    private readonly List<(int Part, int A, int B, int C)> _triangles = [];
    private readonly int _partCount;

    // Reused by all rounds, which would leave much garbage behind.
    private readonly int[] _firstCorners;
    private readonly (int Next, int Previous)[] _corners;
    private readonly List<(float Cost, int From, int To)> _candidates = [];
    private readonly int[] _target;
    private readonly bool[] _isLocked;

    public MeshSimplifier(Vector3[] positions, int[][] parts)
    {
        var welded = new Dictionary<Vector3, int>();
        _pointOf = new int[positions.Length];
        for (var i = 0; i < positions.Length; i++)
        {
            var key = Vector3.Round(positions[i] * WeldsPerMetre) + Vector3.Zero; // adding zero turns -0 into 0
            if (welded.TryAdd(key, _points.Count)) _points.Add(positions[i]);
            _pointOf[i] = welded[key];
        }

        _smoothVertexOf = new int[_points.Count];
        Array.Fill(_smoothVertexOf, Unknown);
        for (var i = 0; i < positions.Length; i++)
        {
            ref var owner = ref _smoothVertexOf[_pointOf[i]];
            owner = owner == Unknown ? i : Several;
        }

        _partCount = parts.Length;
        for (var part = 0; part < parts.Length; part++)
            for (var i = 0; i + 2 < parts[part].Length; i += 3)
                _triangles.Add((part, parts[part][i], parts[part][i + 1], parts[part][i + 2]));
        _firstCorners = new int[_points.Count + 1];
        _corners = new (int, int)[_triangles.Count * 3];
        _target = new int[_points.Count];
        _isLocked = new bool[_points.Count];
        _quadrics = new Quadric[_points.Count];
        AddQuadrics();
        _pieceOf = FindPieces();
        _thicknesses = MeasureThickness();
        _spareAreas = new float[_points.Count];
        _leeways = new float[_points.Count];
        MeasureAreas();
    }

    /// <summary>
    /// Collapses edges while the surface moves by about <paramref name="tolerance"/> at most. Returns new positions for the same
    /// vertices, and the remaining triangles. Calls with growing tolerances continue from each other.
    /// </summary>
    public (Vector3[] Positions, int[][] Parts) Simplify(float tolerance)
    {
        _triangles.RemoveAll(t => _thicknesses[_pieceOf[_pointOf[t.A]]] < tolerance * Thinness);
        while (CollapseRound(tolerance * tolerance))
            _triangles.RemoveAll(t => _pointOf[t.A] == _pointOf[t.B] || _pointOf[t.B] == _pointOf[t.C] || _pointOf[t.C] == _pointOf[t.A]);
        var parts = new int[_partCount][];
        for (var part = 0; part < _partCount; part++)
        {
            var indices = new List<int>(_triangles.Count * 3);
            foreach (var triangle in _triangles)
                if (triangle.Part == part) indices.AddRange([triangle.A, triangle.B, triangle.C]);
            parts[part] = [.. indices];
        }

        return (Array.ConvertAll(_pointOf, point => _points[point]), parts);
    }

    /// <summary>
    /// Where the surface is smooth, replaces vertices that have moved onto a point by that point's own vertex, if they are similar.
    /// Otherwise round shapes would look faceted, because each corner keeps the normal of the place that it came from.
    /// </summary>
    public void MergeSmoothVertices(int[][] parts, Func<int, int, bool> areSimilar)
    {
        foreach (var part in parts)
            for (var i = 0; i < part.Length; i++)
            {
                var owner = _smoothVertexOf[_pointOf[part[i]]];
                if (owner >= 0 && areSimilar(owner, part[i])) part[i] = owner;
            }
    }

    private static float AreaOf(Vector3 a, Vector3 b, Vector3 c) => Vector3.Cross(b - a, c - a).Length() / 2;

    private static long EdgeKey(int from, int to) => (long)from * 1_000_003 + to;

    private int[] FindPieces()
    {
        var parents = Enumerable.Range(0, _points.Count).ToArray();
        foreach (var (_, a, b, c) in _triangles)
        {
            parents[RootOf(_pointOf[a])] = RootOf(_pointOf[b]);
            parents[RootOf(_pointOf[b])] = RootOf(_pointOf[c]);
        }

        for (var i = 0; i < parents.Length; i++) parents[i] = RootOf(i);
        return parents;

        int RootOf(int point)
        {
            while (parents[point] != point) point = parents[point] = parents[parents[point]];
            return point;
        }
    }

    /// <summary>The second largest side of each piece's bounding box: a bar is as thin as its section, a sheet as wide as it is.</summary>
    private float[] MeasureThickness()
    {
        var min = new Vector3[_points.Count];
        var max = new Vector3[_points.Count];
        Array.Fill(min, new Vector3(float.MaxValue));
        Array.Fill(max, new Vector3(float.MinValue));
        for (var i = 0; i < _points.Count; i++)
        {
            min[_pieceOf[i]] = Vector3.Min(min[_pieceOf[i]], _points[i]);
            max[_pieceOf[i]] = Vector3.Max(max[_pieceOf[i]], _points[i]);
        }

        return [.. min.Zip(max, static (from, to) =>
        {
            var (x, y, z) = (to.X - from.X, to.Y - from.Y, to.Z - from.Z);
            return Math.Max(Math.Min(x, y), Math.Min(Math.Max(x, y), z));
        })];
    }

    /// <summary>
    /// Twice the volume by the area is the thickness of a plate. Its front may not reach its back, or paving would sink into the
    /// ground and a clock into its wall.
    /// </summary>
    private void MeasureAreas()
    {
        foreach (var (_, a, b, c) in _triangles)
        {
            var piece = _pieceOf[_pointOf[a]];
            var (p, q, r) = (_points[_pointOf[a]], _points[_pointOf[b]], _points[_pointOf[c]]);
            _spareAreas[piece] += AreaOf(p, q, r);
            _leeways[piece] += Vector3.Dot(p - _points[piece], Vector3.Cross(q - _points[piece], r - _points[piece])) / 6;
        }

        for (var i = 0; i < _points.Count; i++)
        {
            var thickness = 2 * Math.Abs(_leeways[i]) / Math.Max(_spareAreas[i], 1e-9f);
            _leeways[i] = thickness < ThinnestPlate ? float.PositiveInfinity : thickness * Leeway;
            _spareAreas[i] *= AreaToSpare;
        }
    }

    private void AddQuadrics()
    {
        var edges = new HashSet<long>(_triangles.Count * 3);
        foreach (var (_, a, b, c) in _triangles)
        {
            edges.Add(EdgeKey(a, b));
            edges.Add(EdgeKey(b, c));
            edges.Add(EdgeKey(c, a));
        }

        foreach (var (_, a, b, c) in _triangles)
        {
            var origin = _points[_pointOf[a]];
            var cross = Vector3.Cross(_points[_pointOf[b]] - origin, _points[_pointOf[c]] - origin);
            var normal = Vectors.Normalize(cross);
            var face = Quadric.OfPlane(normal, origin, cross.Length() / 2);
            foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(a, b), (b, c), (c, a)])
            {
                _quadrics[_pointOf[from]] += face;
                if (edges.Contains(EdgeKey(to, from))) continue;
                var along = _points[_pointOf[to]] - _points[_pointOf[from]];
                var seam = Quadric.OfPlane(Vectors.Normalize(Vector3.Cross(along, normal)), _points[_pointOf[from]], along.LengthSquared() * SeamWeight);
                _quadrics[_pointOf[from]] += seam;
                _quadrics[_pointOf[to]] += seam;
            }
        }
    }

    /// <summary>Applies the cheapest collapses that do not touch each other; returns whether there were any.</summary>
    private bool CollapseRound(float limit)
    {
        FindCorners();
        _candidates.Clear();
        for (var from = 0; from < _points.Count; from++)
        {
            var leeway = _leeways[_pieceOf[from]];
            foreach (var (next, _) in CornersAt(from))
            {
                var cost = _quadrics[from].ErrorAt(_points[next], limit * LargeSurface * LargeSurface);
                if (cost <= limit && cost <= leeway * leeway && from != next) _candidates.Add((cost, from, next));
            }
        }

        _candidates.Sort(static (a, b) => a.Cost.CompareTo(b.Cost));
        for (var i = 0; i < _target.Length; i++) _target[i] = i;
        Array.Clear(_isLocked);
        var hasCollapsed = false;
        foreach (var (_, from, to) in _candidates)
        {
            if (_isLocked[from] || _isLocked[to] || Flips(from, to)) continue;
            ref var spareArea = ref _spareAreas[_pieceOf[from]];
            var lostArea = LostArea(from, to);
            if (lostArea > spareArea) continue;
            spareArea -= lostArea;
            _target[from] = to;
            _quadrics[to] += _quadrics[from];
            _isLocked[from] = _isLocked[to] = hasCollapsed = true;
        }

        for (var i = 0; i < _pointOf.Length; i++) _pointOf[i] = _target[_pointOf[i]];
        return hasCollapsed;
    }

    private ReadOnlySpan<(int Next, int Previous)> CornersAt(int point) => _corners.AsSpan(_firstCorners[point].._firstCorners[point + 1]);

    /// <summary>Sorts the corners of all triangles by their points. Each is given by the two other points in order.</summary>
    private void FindCorners()
    {
        Array.Clear(_firstCorners);
        foreach (var (_, a, b, c) in _triangles)
        {
            _firstCorners[_pointOf[a]]++;
            _firstCorners[_pointOf[b]]++;
            _firstCorners[_pointOf[c]]++;
        }

        // Each point's end moves down to its start while its corners are added.
        for (var i = 1; i < _firstCorners.Length; i++) _firstCorners[i] += _firstCorners[i - 1];
        foreach (var (_, a, b, c) in _triangles)
        {
            var (p, q, r) = (_pointOf[a], _pointOf[b], _pointOf[c]);
            _corners[--_firstCorners[p]] = (q, r);
            _corners[--_firstCorners[q]] = (r, p);
            _corners[--_firstCorners[r]] = (p, q);
        }
    }

    private float LostArea(int from, int to)
    {
        var lost = 0f;
        foreach (var (next, previous) in CornersAt(from))
        {
            var (b, c) = (_points[_target[next]], _points[_target[previous]]);
            lost += AreaOf(_points[from], b, c) - AreaOf(_points[to], b, c);
        }

        return lost;
    }

    private bool Flips(int from, int to)
    {
        foreach (var (next, previous) in CornersAt(from))
        {
            var (b, c) = (_target[next], _target[previous]);
            if (b == to || c == to || b == c) continue;
            var before = Vector3.Cross(_points[b] - _points[from], _points[c] - _points[from]);
            var after = Vector3.Cross(_points[b] - _points[to], _points[c] - _points[to]);
            // A triangle without area would hide its middle corner, and with it perhaps the ridge of a roof.
            if (before != Vector3.Zero && Vector3.Dot(before, after) <= 0.25f * before.Length() * after.Length()) return true;
        }

        return false;
    }

    /// <summary>The weighted sum of squared distances to a set of planes.</summary>
    private readonly record struct Quadric(Matrix4x4 Matrix, float Weight)
    {
        public static Quadric operator +(Quadric a, Quadric b) => new(a.Matrix + b.Matrix, a.Weight + b.Weight);

        public static Quadric OfPlane(Vector3 normal, Vector3 point, float weight)
        {
            var plane = new Vector4(normal, -Vector3.Dot(normal, point));
            var scaled = plane * weight;
            return new Quadric(Matrix4x4.Create(scaled * plane.X, scaled * plane.Y, scaled * plane.Z, scaled * plane.W), weight);
        }

        /// <summary>
        /// The mean squared distance. It grows with planes of more than the given area: a wall that tilts a little would hide what
        /// hangs on it.
        /// </summary>
        public float ErrorAt(Vector3 point, float area) => Vector4.Dot(Vector4.Transform(point, Matrix), new Vector4(point, 1)) / Math.Clamp(Weight, 1e-9f, area);
    }
}
