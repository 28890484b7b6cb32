using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>The primitives that all models are built from.</summary>
public static class Solids
{
    private static readonly int[] _signs = [-1, 1];

    // Narrower boxes keep sharp edges: a bevel would be smaller than a pixel.
    private const float NarrowestBevelled = 0.3f;

    /// <summary>A box positioned by its bottom centre, with bevelled, smooth-shaded edges.</summary>
    public static void Box(
        this MeshBuilder mesh, Vector3 foot, Vector3 size, Color color, float bevel = 0.06f, Color? top = null)
    {
        var narrowest = MathF.Min(size.X, MathF.Min(size.Y, size.Z));
        bevel = narrowest < NarrowestBevelled ? 0 : MathF.Min(bevel, narrowest * 0.45f);
        var half = size / 2;
        var centre = foot + new Vector3(0, half.Y, 0);
        var roof = top ?? color;
        mesh.FillRoom(centre, half, bevel);

        for (var axis = 0; axis < 3; axis++)
            foreach (var side in _signs)
            {
                int across = (axis + 1) % 3, along = (axis + 2) % 3;
                mesh.Quad(
                    Corner(axis, side, across, -1, along, -1), Corner(axis, side, across, 1, along, -1),
                    Corner(axis, side, across, 1, along, 1), Corner(axis, side, across, -1, along, 1));
                if (bevel <= 0) continue;
                foreach (var edge in _signs)
                    mesh.Quad(
                        Corner(axis, side, across, edge, along, -1), Corner(axis, side, across, edge, along, 1),
                        Corner(across, edge, axis, side, along, 1), Corner(across, edge, axis, side, along, -1));
            }
        if (bevel > 0)
            foreach (var x in _signs)
                foreach (var y in _signs)
                    foreach (var z in _signs)
                        mesh.Triangle(Corner(0, x, 1, y, 2, z), Corner(1, y, 0, x, 2, z), Corner(2, z, 0, x, 1, y));

        // A vertex of the face perpendicular to the axis: at full size along that axis, inset by the bevel along the others.
        int Corner(int axis, int side, int second, int secondSide, int third, int thirdSide)
        {
            var point = Vector3.Zero;
            point[axis] = side * half[axis];
            point[second] = secondSide * (half[second] - bevel);
            point[third] = thirdSide * (half[third] - bevel);
            var normal = Vector3.Zero;
            normal[axis] = side;
            return mesh.Corner(centre + point, normal, axis == 1 && side > 0 ? roof : color);
        }
    }

    /// <summary>A beam of the given width and height between two points.</summary>
    public static void Beam(this MeshBuilder mesh, Vector3 from, Vector3 to, float width, float height, Color color, float bevel = 0.04f)
    {
        var length = Vector3.Distance(from, to);
        if (length < 0.0001f) return;
        var forward = (to - from) / length;
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(forward.Y) > 0.98f ? Vector3.UnitZ : Vector3.UnitY, forward));
        var up = Vector3.Cross(forward, right);
        using (mesh.Place(new Matrix4x4(
            right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, forward.X, forward.Y, forward.Z, 0, from.X, from.Y, from.Z, 1)))
            mesh.Box(new(0, -height / 2, length / 2), new(width, height, length), color, bevel);
    }

    /// <summary>Revolves a profile of (radius, height), listed bottom to top, around the y axis.</summary>
    /// <param name="notch">Inset of every second vertex, as a fraction of the radius; makes the points of a fir's skirt.</param>
    public static void TurnedInTwoTones(
        this MeshBuilder mesh, int sides, Color bottom, Color top, ReadOnlySpan<Vector2> profile, float notch = 0, float phase = 0)
    {
        float lowest = profile[0].Y, height = MathF.Max(0.0001f, profile[^1].Y - lowest);
        Span<int> below = stackalloc int[sides], ring = stackalloc int[sides];
        for (var i = 0; i < profile.Length; i++)
        {
            var slope = profile[Math.Min(i + 1, profile.Length - 1)] - profile[Math.Max(i - 1, 0)];
            var lean = slope.LengthSquared() < 1e-8f ? Vector2.UnitY : Vector2.Normalize(new Vector2(slope.Y, -slope.X));
            var color = bottom.Towards(top, (profile[i].Y - lowest) / height);
            for (var k = 0; k < sides; k++)
            {
                var (sin, cos) = MathF.SinCos(phase + k * MathF.Tau / sides);
                var radius = profile[i].X * (k % 2 == 1 ? 1 - notch : 1);
                ring[k] = mesh.Corner(new(cos * radius, profile[i].Y, sin * radius), new(cos * lean.X, lean.Y, sin * lean.X), color);
            }
            if (i > 0)
                for (var k = 0; k < sides; k++)
                    mesh.Quad(below[k], below[(k + 1) % sides], ring[(k + 1) % sides], ring[k]);
            ring.CopyTo(below);
        }
    }

    public static void Turned(this MeshBuilder mesh, int sides, Color color, params ReadOnlySpan<Vector2> profile) =>
        mesh.TurnedInTwoTones(sides, color, color, profile);

    /// <summary>A disc facing up.</summary>
    public static void Disc(this MeshBuilder mesh, Vector3 centre, float radius, int sides, Color color)
    {
        for (var k = 0; k < sides; k++)
            mesh.Triangle(centre, Rim(k), Rim(k + 1), Vector3.UnitY, color);

        Vector3 Rim(int k)
        {
            var (sin, cos) = MathF.SinCos(k % sides * MathF.Tau / sides);
            return centre + new Vector3(cos, 0, sin) * radius;
        }
    }

    /// <summary>A smooth sphere in one colour, darker below.</summary>
    public static void Ball(this MeshBuilder mesh, Vector3 centre, Vector3 radius, Color color, int divisions = 1, float shade = 0) =>
        mesh.Lump(centre, radius, divisions, 0, 0, (_, normal) => color * (1 - shade * (0.5f - 0.5f * normal.Y)));

    /// <summary>A noise-displaced ellipsoid. Several read as one volume when their normals are bent away from a common centre.</summary>
    /// <param name="roughness">Displacement as a fraction of the radius.</param>
    /// <param name="paint">The colour for a position and its normal.</param>
    /// <param name="bend">How far the normals are bent away from the centre, 0 to 1.</param>
    public static void Lump(
        this MeshBuilder mesh, Vector3 centre, Vector3 radius, int divisions, float roughness, float seed,
        Func<Vector3, Vector3, Color> paint, Vector3? middle = null, float bend = 0)
    {
        var ball = Icosphere.WithDivisions(divisions);
        var corners = new int[ball.Points.Count];
        for (var i = 0; i < corners.Length; i++)
        {
            var direction = ball.Points[i];
            var bulge = 1 + roughness * (Noise.At(direction * 1.9f + new Vector3(seed, seed * 1.7f, -seed)) * 2 - 1);
            var position = centre + direction * radius * bulge;
            var normal = Vector3.Normalize(direction / radius);
            if (middle is { } common && Vector3.DistanceSquared(position, common) > 0.0001f)
                normal = Vector3.Normalize(Vector3.Lerp(normal, Vector3.Normalize(position - common), bend));
            corners[i] = mesh.Corner(position, normal, paint(position, normal));
        }
        for (var i = 0; i < ball.Corners.Count; i += 3)
            mesh.OrderedTriangle(corners[ball.Corners[i]], corners[ball.Corners[i + 1]], corners[ball.Corners[i + 2]]);
    }
}
