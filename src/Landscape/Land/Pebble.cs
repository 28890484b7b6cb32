/*
 * Appends a stretched icosahedron to a mesh buffer: twelve corners, pushed out to an ellipsoid
 * around the center, are shared by twenty triangles, so shading runs smoothly across the edges.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Landscape;

/// <summary>A small round stone: a scaled icosahedron.</summary>
internal static class Pebble
{
    private const float Golden = 1.618034f;

    private static readonly Vector3[] _corners =
    [
        new(-1, Golden, 0), new(1, Golden, 0), new(-1, -Golden, 0), new(1, -Golden, 0),
        new(0, -1, Golden), new(0, 1, Golden), new(0, -1, -Golden), new(0, 1, -Golden),
        new(Golden, 0, -1), new(Golden, 0, 1), new(-Golden, 0, -1), new(-Golden, 0, 1),
    ];

    private static readonly byte[] _triangles =
    [
        0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
        3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
    ];

    public static void Add(MeshBuffer target, Vector3 center, Vector3 radius, Color color)
    {
        var first = 0;
        for (var i = 0; i < _corners.Length; i++)
        {
            var direction = Vector3.Normalize(_corners[i]);
            // Dividing by the radius keeps normals perpendicular to the stretched surface;
            // multiplying would tilt them along the long axes. No radius component may be zero.
            var corner = target.Add(center + direction * radius, Vector3.Normalize(direction / radius), color, 0f);
            if (i == 0) first = corner;
        }

        // The table counts from 0, so the first vertex's index shifts it, which needs the corners
        // to get consecutive indices.
        for (var i = 0; i < _triangles.Length; i += 3)
            target.AddTriangle(first + _triangles[i], first + _triangles[i + 1], first + _triangles[i + 2]);
    }
}
