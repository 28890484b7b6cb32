/*
 * Builds a raised platform with a post at each corner, railings, steps and a pointed roof. Posts
 * and railings share the corner points from OnRim, which lie at floor height, and the roof is
 * built in a scope whose origin is at the posts' tops.
 */
using System.Numerics;
using Korvex.ModelMaker.Buildings.Parts;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Buildings;

/// <summary>An eight-sided stage for the brass band.</summary>
public static class Bandstand
{
    private const int Sides = 8;
    private const float Radius = 3, Floor = 0.8f, Height = 3.1f;

    public static void Build(Workbench bench)
    {
        bench.Turned(Sides, Palette.Stone, new(Radius + 0.4f, -0.8f), new(Radius + 0.4f, Floor - 0.1f), new(Radius + 0.3f, Floor));
        bench.Disc(new(0, Floor, 0), Radius + 0.3f, Sides, "#E2C49A");
        for (var i = 0; i < Sides; i++)
        {
            var (post, next) = (OnRim(i), OnRim(i + 1));
            // Side 5 lies between 247.5 and 292.5 degrees, so its middle faces -z, where the steps
            // are. The 5 holds for eight sides only.
            bench.Box(post, new(0.2f, Height, 0.2f), Palette.Trim);
            // The side towards the street stays open for the stairs.
            if (i != 5) bench.Railing(post, next, bench.Paint.Accent);
        }
        using (bench.OnWall(0, Radius + 0.5f))
            for (var step = 0; step < 3; step++)
                bench.Box(new(0, -0.3f, -step * 0.4f), new(2, 0.95f - step * 0.25f, 0.5f), Palette.Stone);
        using (bench.Place(0, Floor + Height, 0))
        {
            bench.Turned(Sides, Palette.Trim, new(Radius + 0.1f, -0.4f), new(Radius + 0.15f, 0));
            bench.RoundRoof(
                Sides, new(Radius, -0.05f), new(Radius + 0.6f, 0), new(Radius - 0.2f, 0.8f), new(1.5f, 1.9f), new(0.6f, 2.3f), new(0.4f, 3),
                new(0, 3.6f));
        }
        bench.Ball(new(0, Floor + Height + 3.7f, 0), new(0.2f), Palette.Gold);

        static Vector3 OnRim(int corner)
        {
            // The half step turns a flat side, not a corner, towards the street; the remainder
            // makes corner 8 the same as corner 0.
            var (sin, cos) = MathF.SinCos((corner % Sides + 0.5f) * MathF.Tau / Sides);
            return new(cos * Radius, Floor, sin * Radius);
        }
    }
}
