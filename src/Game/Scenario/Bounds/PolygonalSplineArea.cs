/*
 * Keeps the outlines of one area as child splines and answers containment, distance and
 * intersection queries about them. Containment and intersections run on a flat array of edges,
 * built from the control points on first use and dropped when outlines are added, deleted or
 * reported as moved. Closest-point queries ask the splines directly, and the circle tests combine
 * that distance with containment. After moving control points from outside, call UpdateSplines, or
 * the edge queries go on using the old positions.
 */
using System.Diagnostics;
using Korvex.Engine.Splines;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Scenario;

/// <summary>
/// An area of the map, made of closed outlines on the ground. Each outline is a child spline, so that it can be shown and
/// edited. Containment uses the even-odd rule.
/// </summary>
public sealed partial class PolygonalSplineArea : Component
{
    /// <summary>
    /// Bounds the restarts in IsInsideArea; after that many nudges a level corner is counted as it
    /// stands.
    /// </summary>
    private const int MaxNudges = 100;
    private const float Nudge = 0.001f;
    /// <summary>
    /// Distance by which AfterStart moves the start of each polyline segment: from (0,0,0) to
    /// (10,0,0), testing begins at x = 0.1.
    /// </summary>
    private const float StartOffset = 0.1f;

    private static readonly ILogger _logger = LoggerProvider.Get<PolygonalSplineArea>();

    [Authored] private SceneObject? _splineTemplate;
    [Authored] private List<SplineLine> _splines = [];
    /// <summary>
    /// Remembered so that AddNewSpline can give later outlines the same visibility.
    /// </summary>
    private bool _isVisible = true;
    /// <summary>
    /// Edges of all outlines; null means stale, and GetSegments rebuilds them on the next query.
    /// </summary>
    private Edge[]? _segments;

    public int NumberOfPolygons => _splines.Count;

    /// <summary>
    /// A live view of the list, not a copy: adding or deleting outlines while enumerating it breaks
    /// the enumeration.
    /// </summary>
    public IReadOnlyList<SplineLine> Splines => _splines;

    /// <summary>Replaces all outlines. An empty list changes nothing.</summary>
    public void Initialize(List<Polygon> polygons)
    {
        _logger.Info("Initializing splines");
        if (polygons.Count == 0) return;
        // The list holds only the components, so their scene objects must be destroyed before it
        // is cleared. The stale edges are dropped by AddNewSpline, which runs at least once here
        // because the list is not empty.
        foreach (var spline in _splines) Destroy(spline.Owner);
        _splines.Clear();
        foreach (var polygon in polygons) AddNewSpline(polygon.Vertices);
    }

    /// <inheritdoc cref="Initialize(List{Polygon})"/>
    public void Initialize(List<Polygon> polygons, SceneObject template)
    {
        // Must be set first, because Initialize instantiates the template for each outline.
        _splineTemplate = template;
        Initialize(polygons);
    }

    /// <summary>
    /// Without points the new outline starts empty. The template must be set and must carry a
    /// SplineLine.
    /// </summary>
    public SplineLine AddNewSpline(IReadOnlyList<Vector3>? points = null)
    {
        var spline = Templates.Instantiate(_splineTemplate!, Owner).GetComponent<SplineLine>()!;
        spline.Owner.SetActive(_isVisible);
        _splines.Add(spline);
        foreach (var point in points ?? []) spline.Spline.Add(point);
        InvalidateSegments();
        return spline;
    }

    public void DeleteSpline(SplineLine spline)
    {
        _splines.Remove(spline);
        Destroy(spline.Owner);
        InvalidateSegments();
    }

    public void SetVisible(bool visible)
    {
        _isVisible = visible;
        foreach (var spline in _splines) spline.Owner.SetActive(visible);
    }

    /// <summary>Call after control points were moved.</summary>
    public void UpdateSplines()
    {
        // The value is discarded, so the read matters only for what the Length getter itself does.
        foreach (var spline in _splines) _ = spline.Spline.Length;
        InvalidateSegments();
    }

    /// <summary>
    /// The corners are copied, so editing a returned polygon does not move the outline.
    /// </summary>
    public List<Polygon> GetPolygons() => _splines.ConvertAll(static spline => new Polygon(GetVertices3D(spline)));

    /// <summary>
    /// Reads the control points directly instead of the cached edges, so it sees moved points even
    /// before UpdateSplines.
    /// </summary>
    public Rect GetExtents()
    {
        var count = 0;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var spline in _splines)
        {
            var line = spline.Spline;
            for (var i = 0; i < line.Count; i++, count++)
            {
                var corner = line[i].ToXz();
                (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
            }
        }

        // With no control points at all, GetVertices2D logs the error and its empty array leads to
        // the fixed fallback rectangle.
        return count == 0 ? GetExtents(GetVertices2D()) : Rect.FromMinMax(min, max);
    }

    public bool IsInsideArea(Vector3 point) => IsInsideArea(point.ToXz());

    /// <summary>
    /// Casts a ray to the right and counts edge crossings. A ray through a corner is ambiguous, so the point is nudged
    /// until no corner is level with it.
    /// </summary>
    public bool IsInsideArea(Vector2 point)
    {
        var segments = GetSegments();
        var extents = GetExtents();
        if (!extents.Contains(point)) return false;
        var crossings = 0;
        var nudges = 0;
        for (var i = 0; i < segments.Length; i++)
        {
            ref readonly var edge = ref segments[i];
            if (nudges < MaxNudges && IsLevelWithCorner(point, edge))
            {
                // Steps grow by 0.001 and add up: a point at y = 5 goes to 5.001, and if that is
                // level with a corner too, to 5.003. The step turns downwards when going up would
                // cross an outline, which could change the answer. Crossings counted so far belong
                // to the old height, so the count and the loop start again.
                nudges++;
                var offset = new Vector2(0f, nudges * Nudge);
                point += TryGetIntersectionWithBoundary(point, point + offset, out _) ? -offset : offset;
                crossings = 0;
                i = -1;
                continue;
            }

            // Edges wholly to the left, above or below cannot meet the ray.
            if (point.X > edge.Bounds.XMax || point.Y < edge.Bounds.YMin || point.Y > edge.Bounds.YMax) continue;
            // An edge wholly to the right spans the ray's height, so it is crossed without further
            // geometry. Within the edge's own rectangle, a point exactly on the edge counts as
            // inside at once; otherwise the ray is tested as a segment that ends 0.1 beyond the
            // rightmost corner.
            if (point.X <= edge.Bounds.XMin) crossings++;
            else if (GetOrientation(edge.Start, point, edge.End) == Orientation.Colinear) return true;
            else if (DoSegmentsIntersect(edge.Start, edge.End, point, new Vector2(extents.XMax + 0.1f, point.Y))) crossings++;
        }

        // In a 10 by 10 square with a hole from 4 to 6, the point (2,5) crosses x = 4, 6 and 10
        // and is inside, while (5,5) crosses 6 and 10 and is outside.
        return crossings % 2 == 1;
    }

    /// <summary>The origin when there is no outline.</summary>
    public Vector3 GetClosestBoundaryPoint(Vector3 point)
    {
        var closest = Vector3.Zero;
        var best = float.PositiveInfinity;
        foreach (var spline in _splines)
        {
            spline.Spline.Nearest(point, out var candidate);
            var distance = Vector3.DistanceSquared(candidate, point);
            if (distance < best) (closest, best) = (candidate, distance);
        }

        DebugDraw(point, closest);
        return closest;
    }

    public Vector2 GetClosestBoundaryPoint(Vector2 point) => GetClosestBoundaryPoint(point.ToHorizontalVec3()).ToXz();

    public bool TryGetIntersectionWithBoundary(Vector2 argStart, Vector2 argEnd, out Vector2 intersection)
    {
        // Returns the first hit in stored edge order, which need not be the one nearest to
        // argStart.
        foreach (ref readonly var edge in GetSegments().AsSpan())
            if (VectorMathUtils.LineSegmentIntersectionHorizontalVec2(argStart, argEnd, edge.Start, edge.End, out intersection))
                return true;
        intersection = Vector2.Zero;
        return false;
    }

    /// <summary>The first intersection of a world-space polyline with an outline.</summary>
    public bool TryGetIntersectionWithBoundary(Vector3[] polygon, out Vector2 intersection)
    {
        intersection = Vector2.Zero;
        // The polyline is not closed, and fewer than two points give no hit.
        for (var i = 0; i < polygon.Length - 1; i++)
            if (TryGetIntersectionWithBoundary(AfterStart(polygon, i), polygon[i + 1].ToXz(), out intersection))
                return true;
        return false;
    }

    /// <summary>One intersection for each polyline segment that crosses an outline.</summary>
    public List<Vector2> GetIntersectionsWithBoundary(Vector3[] polygon)
    {
        var intersections = new List<Vector2>();
        for (var i = 0; i < polygon.Length - 1; i++)
            if (TryGetIntersectionWithBoundary(AfterStart(polygon, i), polygon[i + 1].ToXz(), out var intersection))
                intersections.Add(intersection);
        return intersections;
    }

    public bool IsCircleWithSquaredRadiusFullyInsideArea(
        float squaredRadius, Vector2 pointToCheck, out bool pointOutOfBound, out float distanceToBorderSquared)
    {
        pointOutOfBound = !IsInsideArea(pointToCheck);
        // Outside the area the distance is reported as 0, so no radius passes. The comparison is
        // strict: with the border 5 away, a radius of 4 passes as 16 < 25, but a radius of 5 does
        // not.
        distanceToBorderSquared = pointOutOfBound ? 0f : Vector2.DistanceSquared(GetClosestBoundaryPoint(pointToCheck), pointToCheck);
        return squaredRadius < distanceToBorderSquared;
    }

    /// <summary>Whether any part of the circle is inside.</summary>
    public bool IsCircleWithSquaredRadiusInsideArea(
        float squaredRadius, Vector2 pointToCheck, out bool pointOutOfBound, out float distanceToBorderSquared)
    {
        pointOutOfBound = !IsInsideArea(pointToCheck);
        // Measured for a centre outside as well, since the circle may still reach in: 3 outside
        // the border, a radius of 4 does (9 < 16) and a radius of 3 does not.
        distanceToBorderSquared = Vector2.DistanceSquared(GetClosestBoundaryPoint(pointToCheck), pointToCheck);
        return !pointOutOfBound || distanceToBorderSquared < squaredRadius;
    }

    /// <summary>A single outline that encloses the whole area at the given distance.</summary>
    public Polygon CalculatePaddingPolygon(float padding)
    {
        if (_splines.Count == 0) return new Polygon();
        // A single outline keeps its shape, dents included. Several must first be merged into one,
        // which the convex hull of all their corners does.
        var outline = _splines.Count == 1 ? GetVertices2D(_splines[0]) : GetConvexHull(GetVertices2D());
        return new Polygon(Array.ConvertAll(CalculatePaddingPolygon(outline, padding), static corner => corner.ToHorizontalVec3()));
    }

    /// <summary>Marks a queried point in magenta and its closest boundary point in cyan, for one second.</summary>
    [Conditional("DEBUG_DRAW")]
    public static void DebugDraw(Vector3 point, Vector3 closestPoint)
    {
        const float seconds = 1f;
        DebugDrawUtils.DebugDrawLineUpFromPosition(point, new Color(1f, 0f, 1f), seconds);
        DebugDrawUtils.DebugDrawLineUpFromPosition(closestPoint, new Color(0f, 1f, 1f), seconds);
    }

    private static Vector3[] GetVertices3D(SplineLine spline)
    {
        var vertices = new Vector3[spline.Spline.Count];
        for (var i = 0; i < vertices.Length; i++) vertices[i] = spline.Spline[i];
        return vertices;
    }

    private static Vector2[] GetVertices2D(SplineLine spline)
    {
        // Only logs; the result is then an empty array, which callers have to accept.
        if (spline.Spline.Count == 0) _logger.Error("The outline {0} has no points", spline.Name);
        return Array.ConvertAll(GetVertices3D(spline), static corner => corner.ToXz());
    }

    /// <summary>Skips the start point, so that a line starting on an outline does not intersect it there.</summary>
    private static Vector2 AfterStart(Vector3[] line, int index) =>
        (line[index] + Vectors.Normalize(line[index + 1] - line[index]) * StartOffset).ToXz();

    private static bool IsLevelWithCorner(Vector2 point, in Edge edge) =>
        MathF.Abs(point.Y - edge.Bounds.YMin) <= float.Epsilon || MathF.Abs(point.Y - edge.Bounds.YMax) <= float.Epsilon;

    private Vector2[] GetVertices2D()
    {
        if (_splines.Count == 0)
            _logger.Error("Polygonal area doesn't have any splines: {0} {1}", Name, NameOfChallenge());
        return [.. _splines.SelectMany(GetVertices2D)];
    }

    /// <summary>
    /// Used for the log message only. Checking Contains first lets the error be logged even when no
    /// challenge reader is registered; the name is then empty.
    /// </summary>
    private static string NameOfChallenge() => DataReaders.Cache.Contains<ChallengesDataReader>()
        ? DataReaders.Cache.Require<ChallengesDataReader>().GetCurrentChallenge()?.ResourceRef.ToString() ?? ""
        : "";

    private Edge[] GetSegments() => _segments ?? CachePolygonSegments();

    private Edge[] CachePolygonSegments()
    {
        // Called only for the error it logs. The empty array cached next is not null, so later
        // queries do not come back here until the edges are invalidated.
        if (_splines.Count == 0) _ = GetVertices2D();
        return _segments = [.. _splines.SelectMany(static spline => GetPolygonSegments(GetVertices2D(spline)))];
    }

    private void InvalidateSegments() => _segments = null;
}
