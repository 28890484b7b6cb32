/*
 * Finds the stretches of a street that lie over water and builds a bridge mesh for each. Add walks
 * the street and passes every wet stretch to AddBridge, which cuts it, with a ramp at both ends,
 * into stations. Neighbouring stations are joined by deck and walls, and the outermost ones get
 * piers. OnDeck and Foot supply the heights: the upper parts follow the deck grid, the lower ones
 * the arch or the ground.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Builds an arched brick bridge with stone trim wherever a street crosses water.</summary>
internal sealed class LandBridges(LandShape shape, LandPalette palette, HeightGrid ground, HeightGrid decks, MeshBuffer target)
{
    private const float Inner = StreetSection.Pavement - 0.05f;
    /// <summary>
    /// The wall is 0.7 thick, from just inside the pavement's edge to 0.65 beyond it.
    /// </summary>
    private const float Outer = StreetSection.Pavement + 0.65f;
    private const float Parapet = 1f;
    private const float Coping = 0.28f;
    private const float ArchRing = 0.7f;
    private const float StoneLength = 0.9f;

    /// <summary>
    /// The fixed seed repeats the same brick shades on each build, as long as the walls are added
    /// in the same order.
    /// </summary>
    private readonly Random _random = new(9);
    private readonly LandPaint _brick = new(LandMaterial.Matte, palette.Brick);
    private readonly LandPaint _trim = new(LandMaterial.Matte, palette.Kerb);

    public void Add(Spline street)
    {
        const float Step = 0.25f;
        float? shore = null;
        for (var along = 0f; along < street.Length; along += Step)
        {
            var position = street.PositionAt(along / street.Length);
            var isWet = shape.ToWater(position) < 0f && shape.ToEdge(position) < 0f;
            // Keeps the first wet distance while the water lasts; the next dry sample ends the
            // stretch. Wet from 10 and dry at 16 gives a bridge from 10 to 16.
            if (isWet) shore ??= along;
            else if (shore is { } from)
            {
                AddBridge(street, from, along);
                shore = null;
            }
        }
    }

    private void AddBridge(Spline street, float from, float to)
    {
        // The arch reaches 0.6 past both shores. For 10 to 16 the middle is 13 and the half width
        // 3.6.
        var (middle, half) = ((from + to) / 2f, (to - from) / 2f + 0.6f);
        var crown = street.PositionAt(middle / street.Length);
        var springing = shape.WaterLevelAt(crown) - 0.2f;
        // Leaves 0.45 between the crown of the arch and the deck above it.
        var rise = decks.HeightAt(crown.X, crown.Z) - 0.45f - springing;
        var count = (int)((to - from + LandShape.RampLength * 2f) / StoneLength);
        // The arch is half an ellipse: full rise in the middle, about 0.87 of it halfway out, at
        // 1.8 of 3.6. Beyond the half width the root would have no real value, so the height is
        // null there. Stations closer than 0.7 to the land's edge are dropped.
        var stations = Enumerable.Range(0, count + 1)
            .Select(i => Floats.Lerp(from - LandShape.RampLength, to + LandShape.RampLength, i / (float)count))
            .Select(along => new Station(
                street.PositionAt(along / street.Length), Vectors.Normalize(Vector3.Cross(Vectors.Up, street.TangentAtDistance(along))),
                MathF.Abs(along - middle) < half ? springing + rise * MathF.Sqrt(1f - MathF.Pow((along - middle) / half, 2f)) : null))
            .Where(station => shape.ToEdge(station.Position) < -0.7f)
            .ToArray();
        if (stations.Length < 2) return;

        for (var i = 1; i < stations.Length; i++)
        {
            AddDeck(stations[i - 1], stations[i]);
            AddWall(stations[i - 1], stations[i], side: -1f, isLightStone: i % 2 == 0);
            AddWall(stations[i - 1], stations[i], side: 1f, isLightStone: i % 2 == 0);
        }

        foreach (var station in new[] { stations[0], stations[^1] })
        {
            AddPier(station, -1f);
            AddPier(station, 1f);
        }
    }

    // The deck is slightly below the street surface, which is drawn separately.
    private void AddDeck(in Station a, in Station b)
    {
        const float Sunk = -0.15f;
        target.AddFacet(new LandPaint(LandMaterial.Paving, palette.Paving), Vectors.Up,
            OnDeck(a, -Inner, Sunk), OnDeck(a, Inner, Sunk), OnDeck(b, Inner, Sunk), OnDeck(b, -Inner, Sunk));
        // One arched station is enough, so the underside also closes the step from the arch's end
        // down to the ramp's footing.
        if (a.Arch != null || b.Arch != null)
            target.AddFacet(_brick.Times(0.7f), -Vectors.Up, Foot(a, -Outer), Foot(a, Outer), Foot(b, Outer), Foot(b, -Outer));
    }

    private void AddWall(in Station a, in Station b, float side, bool isLightStone)
    {
        var outward = a.Right * side;
        var (inner, outer, proud) = (Inner * side, Outer * side, (Outer + 0.12f) * side);
        var brick = _brick.Times(_random.Between(0.93f, 1.06f));
        target.AddFacet(brick, outward, Foot(a, outer), Foot(b, outer), OnDeck(b, outer, Parapet), OnDeck(a, outer, Parapet));
        // Starts 0.2 below the deck, lower than the sunk paving at 0.15, so no gap shows between
        // them.
        target.AddFacet(brick, -outward, OnDeck(a, inner, -0.2f), OnDeck(b, inner, -0.2f), OnDeck(b, inner, Parapet), OnDeck(a, inner, Parapet));

        var (stone, top) = (_trim.Times(isLightStone ? 1f : 0.92f), Parapet + Coping);
        target.AddFacet(stone, Vectors.Up, OnDeck(a, inner, top), OnDeck(b, inner, top), OnDeck(b, proud, top), OnDeck(a, proud, top));
        target.AddFacet(stone, outward, OnDeck(a, proud, Parapet), OnDeck(b, proud, Parapet), OnDeck(b, proud, top), OnDeck(a, proud, top));
        target.AddFacet(stone, -outward, OnDeck(a, inner, Parapet), OnDeck(b, inner, Parapet), OnDeck(b, inner, top), OnDeck(a, inner, top));
        if (a.Arch == null && b.Arch == null) return;

        // The stone ring stands 0.12 out from the brick, which keeps it from lying in the same
        // plane as the wall.
        var ring = Vectors.Up * ArchRing;
        target.AddFacet(stone, outward, Foot(a, proud), Foot(b, proud), Foot(b, proud) + ring, Foot(a, proud) + ring);
    }

    private void AddPier(in Station station, float side)
    {
        // Centred 0.45 beyond the pavement's edge, so a width of 1.1 covers the whole wall and its
        // coping. It starts 0.5 below the deck and ends 1.6 above it, higher than the coping at
        // 1.28.
        var foot = OnDeck(station, (Inner + Outer + 0.3f) / 2f * side, -0.5f);
        target.AddPost(_brick, foot, station.Right, 1.1f, 2.1f);
        target.AddPost(_trim, foot + Vectors.Up * 2.1f, station.Right, 1.35f, 0.3f);
    }

    // Walls follow the height of the adjacent pavement.
    private Vector3 OnDeck(in Station station, float aside, float lift)
    {
        // Only the height is read at the clamped point; the vertex itself keeps its full sideways
        // distance.
        var pavement = station.Position + station.Right * Math.Clamp(aside, -Inner, Inner);
        return (station.Position + station.Right * aside) with { Y = decks.HeightAt(pavement.X, pavement.Z) + lift };
    }

    private Vector3 Foot(in Station station, float aside)
    {
        var position = station.Position + station.Right * aside;
        // The 0.6 is subtracted from the ground height only, not from the arch, and sinks the ramp
        // walls into the terrain.
        return position with { Y = station.Arch ?? ground.HeightAt(position.X, position.Z) - 0.6f };
    }

    /// <param name="Arch">The height of the arch's underside; null on the ramps.</param>
    private readonly record struct Station(Vector3 Position, Vector3 Right, float? Arch);
}
