using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Landscape;

namespace Korvex.ScenarioMaker;

/// <summary>Computes a challenge's initial camera poses. Screen positions are in canvas units from the centre.</summary>
internal static class Framing
{
    public const float Yaw = -24;
    public const float DioramaPitch = 32;

    /// <summary>The game derives the tilt from the zoom (Camera_Game.asset); this is about what it gives at the start.</summary>
    public const float BuildTilt = 39;

    private const float DioramaFieldOfView = 26;
    private const float HalfHeight = 540;

    // In a narrower window the diorama camera scales the whole view down.
    private const float MinAspect = 1.6f;

    // Window shapes from 4:3 on. In wider windows than these the requirements card only moves away from the board.
    private static readonly float[] _narrowAspects = [4f / 3, 1.4f, 1.5f, MinAspect];

    private static readonly Rect _frame = Rect.FromMinMax(new(-830, -512), new(830, 500));

    // The title and the build button, with a margin.
    private static readonly Rect[] _buttons = [Rect.FromMinMax(new(-280, 392), new(280, 540)), Rect.FromMinMax(new(-170, -540), new(170, -384))];

    // Candidate offsets of the view from the centre, in metres, smallest first.
    private static readonly Vector3[] _shifts =
        [.. (from x in Enumerable.Range(-12, 25) from y in Enumerable.Range(-8, 17) select new Vector3(x, y, 0)).OrderBy(shift => shift.Length())];

    public static Mesh MeshOf(LandModel land) => land.GetComponent<MeshRenderer>()!.Mesh!;

    /// <summary>The nearest position from which the board and its scenery are fully in view and clear of the buttons.</summary>
    public static Vector3 DioramaPosition(LandModel land, int requirements)
    {
        Rect[] covered = requirements == 0 ? _buttons : [.. _buttons, .. _narrowAspects.Select(aspect => RequirementsCard(requirements, aspect))];
        var rotation = Rotations.Euler(DioramaPitch, Yaw, 0);
        var tops = (Find.First<PlantedLand>()?.Owner.GetComponentsInChildren<MeshRenderer>() ?? [])
            .SelectMany(renderer => new[] { renderer.Bounds.Min.X, renderer.Bounds.Max.X }.Select(x => new Vector3(x, renderer.Bounds.Max.Y, renderer.Bounds.Center.Z)));
        var points = MeshOf(land).Positions.Concat(tops).Select(point => Vector3.Transform(point, Quaternion.Inverse(rotation))).ToArray();
        for (var distance = 200f; distance < 1000; distance += 2)
        {
            var eye = Centred(points, distance);
            foreach (var shift in _shifts)
            {
                var shifted = eye + shift;
                if (Array.TrueForAll(points, point => IsFree(Project(point - shifted), covered))) return Vector3.Transform(shifted, rotation);
            }
        }

        throw new InvalidOperationException("The board does not fit in view at any distance.");
    }

    /// <summary>Close enough that houses are the largest things in view, far enough that the scenery frames them. Larger lands start further away.</summary>
    public static float BuildZoom(IReadOnlyList<Vector3> lawn) =>
        MathF.Round(Math.Clamp(0.78f + MathF.Sqrt(Outlines.Area(lawn)) / 160, 1.2f, 1.6f) * 20) / 20;

    /// <summary>
    /// The pivot that puts the main street, or a land without one itself, into the middle of the view. The scenery behind the lawn then
    /// fills the upper third.
    /// </summary>
    public static Vector3 BuildPivot(LandModel land)
    {
        var middle = Outlines.Centre(land.Plan.Lawns.Single().Points);
        var street = land.Plan.Streets.FindIndex(static street => street.IsStored);
        if (street >= 0) middle = land.SampleStreet(street, 1).MinBy(point => Vector3.Distance(point, middle));
        // The perspective shows the far half smaller, so the middle of the land appears above the middle of the view.
        return middle - Vector3.Transform(Vectors.Forward, Rotations.Euler(0, Yaw, 0)) * 3;
    }

    /// <summary>What the card in the bottom left corner covers of the unscaled view, with a margin.</summary>
    private static Rect RequirementsCard(int rows, float aspect)
    {
        var corner = new Vector2(-HalfHeight * aspect, -HalfHeight);
        var scale = MinAspect / aspect;
        return Rect.FromMinMax(corner * scale, (corner + new Vector2(420, 116 + 52 * rows)) * scale);
    }

    private static Vector3 Centred(Vector3[] points, float distance)
    {
        var eye = new Vector3(0, 0, -distance);
        for (var round = 0; round < 4; round++)
        {
            var inView = Array.ConvertAll(points, point => Project(point - eye));
            var offset = (inView.Aggregate(Vector2.Min) + inView.Aggregate(Vector2.Max)) / 2 - _frame.Center;
            eye += new Vector3(offset * distance / FocalLength, 0);
        }

        return eye;
    }

    private static float FocalLength => HalfHeight / MathF.Tan(float.DegreesToRadians(DioramaFieldOfView / 2));

    private static Vector2 Project(Vector3 inView) => new Vector2(inView.X, inView.Y) * FocalLength / inView.Z;

    private static bool IsFree(Vector2 position, Rect[] covered)
    {
        foreach (var rect in covered)
        {
            if (rect.Contains(position)) return false;
        }

        return _frame.Contains(position);
    }
}
