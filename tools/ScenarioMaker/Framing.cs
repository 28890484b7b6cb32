using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Landscape;

namespace Korvex.ScenarioMaker;

/// <summary>Finds the camera poses with which a challenge begins. Screen positions are in canvas units from the centre.</summary>
internal static class Framing
{
    public const float Yaw = -24;
    public const float DioramaPitch = 32;

    private const float DioramaFieldOfView = 26;
    private const float HalfHeight = 540;

    // The diorama camera keeps at least 1.6 to 1 in view.
    private static readonly Rect _frame = Rect.FromMinMax(new(-830, -512), new(830, 500));

    // The title and the button for building, with some air.
    private static readonly Rect[] _buttons = [Rect.FromMinMax(new(-280, 392), new(280, 540)), Rect.FromMinMax(new(-170, -540), new(170, -384))];

    // Metres by which the view may be off centre, the smallest first.
    private static readonly Vector3[] _shifts =
        [.. (from x in Enumerable.Range(-12, 25) from y in Enumerable.Range(-8, 17) select new Vector3(x, y, 0)).OrderBy(shift => shift.Length())];

    public static Mesh MeshOf(LandModel land) => land.GetComponent<MeshRenderer>()!.Mesh!;

    /// <summary>The nearest position from which the board and all on it are in view and clear of the buttons.</summary>
    public static Vector3 DioramaPosition(LandModel land, int requirements)
    {
        // The card of requirements in the top right corner, as it lies in a window of 16 to 9.
        Rect[] covered = requirements == 0 ? _buttons : [.. _buttons, Rect.FromMinMax(new(505, 400 - 70 * requirements), new(960, 540))];
        var rotation = Rotations.Euler(DioramaPitch, Yaw, 0);
        var tops = Find.First<PlantedLand>()!.Owner.GetComponentsInChildren<MeshRenderer>()
            .SelectMany(look => new[] { look.Bounds.Min.X, look.Bounds.Max.X }.Select(x => new Vector3(x, look.Bounds.Max.Y, look.Bounds.Center.Z)));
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

        throw new InvalidOperationException("The board fits no view.");
    }

    /// <summary>The pivot that puts the middle of an outline in the middle of what the shelf leaves free.</summary>
    public static Vector3 BuildPivot(IReadOnlyList<Vector3> outline, float zoom) =>
        Outlines.Centre(outline) - Vector3.Transform(Vectors.Forward, Rotations.Euler(0, Yaw, 0)) * (13 * zoom);

    /// <summary>Larger lands open from farther away.</summary>
    public static float BuildZoom(IReadOnlyList<Vector3> outline) =>
        MathF.Round(Math.Clamp(MathF.Sqrt(Outlines.Area(outline)) / 68, 1.4f, 1.8f), 1);

    private static Vector3 Centred(Vector3[] points, float distance)
    {
        var eye = new Vector3(0, 0, -distance);
        for (var round = 0; round < 4; round++)
        {
            var seen = Array.ConvertAll(points, point => Project(point - eye));
            var offset = (seen.Aggregate(Vector2.Min) + seen.Aggregate(Vector2.Max)) / 2 - _frame.Center;
            eye += new Vector3(offset * distance / FocalLength, 0);
        }

        return eye;
    }

    private static float FocalLength => HalfHeight / MathF.Tan(float.DegreesToRadians(DioramaFieldOfView / 2));

    private static Vector2 Project(Vector3 seen) => new Vector2(seen.X, seen.Y) * FocalLength / seen.Z;

    private static bool IsFree(Vector2 place, Rect[] covered)
    {
        foreach (var rect in covered)
        {
            if (rect.Contains(place)) return false;
        }

        return _frame.Contains(place);
    }
}
