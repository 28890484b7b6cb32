/*
 * Measures polygons by their X and Z coordinates and widens them, taking corners in either
 * winding.
 */
using System.Numerics;
using Korvex.Engine;

namespace Korvex.ScenarioMaker;

/// <summary>Geometry of polygons on the ground.</summary>
internal static class Outlines
{
    public static float Area(IReadOnlyList<Vector3> corners) => MathF.Abs(SignedArea(corners));

    /// <summary>
    /// The middle of the bounding box, not the centroid, so extra corners along one side do not
    /// shift it.
    /// </summary>
    public static Vector3 Centre(IReadOnlyList<Vector3> corners) => (corners.Aggregate(Vector3.Min) + corners.Aggregate(Vector3.Max)) / 2;

    /// <summary>Moves every edge outwards.</summary>
    public static Vector3[] Grow(IReadOnlyList<Vector3> corners, float distance)
    {
        // Flipping the axis with the winding makes the cross products below point outwards.
        var up = SignedArea(corners) > 0 ? Vectors.Up : -Vectors.Up;
        return [.. corners.Select((corner, i) =>
        {
            var before = Vectors.Normalize(Vector3.Cross(up, corner - corners[(i + corners.Count - 1) % corners.Count]));
            var after = Vectors.Normalize(Vector3.Cross(up, corners[(i + 1) % corners.Count] - corner));
            // The divisor puts the new corner at the full distance from both edges; at a right
            // angle it is 1, and the corner moves by the distance along each normal.
            return corner + (before + after) * (distance / (1 + Vector3.Dot(before, after)));
        })];
    }

    private static float SignedArea(IReadOnlyList<Vector3> corners) =>
        corners.Select((corner, i) => corner.X * corners[(i + 1) % corners.Count].Z - corners[(i + 1) % corners.Count].X * corner.Z).Sum() / 2;
}
