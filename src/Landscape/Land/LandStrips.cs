/*
 * Lays thin bands just above the ground to draw paths, road markings and the ends of stored
 * streets. Paths and markings go through Lay, which steps along a spline, adds a row of vertices
 * across it at each step and joins two rows if the middle of both is inside the outline. Stubs are
 * built from single facets instead, between distances that the shape's SpanOf finds. Heights come
 * from the deck grid at each vertex, plus a lift that keeps a band from coinciding with the
 * surface below.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Builds paths and road markings on the terrain, clipped to the land's outline.</summary>
internal sealed class LandStrips(LandShape shape, LandPalette palette, HeightGrid decks, MeshBuffer target)
{
    private const float Step = 0.7f;
    private const float PaintLift = 0.12f;
    private const float DashLength = 2.6f;
    private const float DashGap = 2.6f;

    /// <summary>Adds a path with round ends.</summary>
    public void AddPath(Spline line, float width)
    {
        const float Lift = 0.13f;
        var paint = new LandPaint(LandMaterial.Paving, palette.Path);
        var radius = width / 2f;
        // The band stops half a width short of both ends and the caps fill the rest, so the path
        // ends where its line does.
        Lay(line, radius, line.Length - radius, 0f, width, Lift, paint, strips: 3);
        AddCap(-1f, radius);
        AddCap(1f, line.Length - radius);

        void AddCap(float direction, float along)
        {
            const int Pieces = 6;
            var (middle, forward) = (line.PositionAt(along / line.Length), line.TangentAt(along / line.Length) * direction);
            for (var i = 0; i < Pieces; i++)
                target.AddFacet(paint, Vectors.Up, OnGround(middle), Rim(i), Rim(i + 1));

            Vector3 Rim(int piece)
            {
                // The angle runs from -90 to 90 degrees, so rim point 3 is the tip. Negating the
                // direction at the start of the path turns the whole half disc round, which leaves
                // its winding unchanged.
                var (sin, cos) = MathF.SinCos((piece / (float)Pieces - 0.5f) * MathF.PI);
                return OnGround(middle + (forward * cos + Vector3.Cross(Vectors.Up, forward) * sin) * radius);
            }
        }

        Vector3 OnGround(Vector3 position) => position with { Y = decks.HeightAt(position.X, position.Z) + Lift };
    }

    /// <summary>Adds a path worn into the grass. It lies under whatever the player builds on it.</summary>
    public void AddTroddenPath(Spline line, float width)
    {
        const float LiftOnLawn = 0.02f, LiftOutside = 0.1f;
        // Seven vertices across let the wear fade out. For noise between 0 and 1, this path's wear
        // is 0.75 in the middle and 0 at the band's edges, which therefore blend into the grass.
        Lay(line, 0f, line.Length, 0f, width, strips: 6, position =>
        {
            var toLawn = shape.ToLawn(position);
            // Distances inside a lawn are negative, so the lift is 0.02 there, 0.07 at half a unit
            // outside and 0.12 from one unit on.
            position.Y = decks.HeightAt(position.X, position.Z) + LiftOnLawn + LiftOutside * Floats.Clamp01(toLawn);
            var color = Color.Lerp(palette.Grass, palette.Path, shape.WearAt(position));
            return target.Add(position, Vectors.Up, color, (float)LandMaterial.Grass, new(LandShape.Far, toLawn));
        });
    }

    /// <summary>Adds a dashed centre line, plus a zebra crossing and a stop line where the street joins another.</summary>
    public void AddMarks(Spline street, bool joinsAnother, IReadOnlyList<Vector3> junctions)
    {
        var paint = new LandPaint(LandMaterial.Matte, palette.RoadPaint);
        // A joining street begins on the other's asphalt, so its marks are set back by that road's
        // half width. The dashes then start beyond the crossing (2.9 to 5.5) and the stop line
        // (6.5 to 7).
        var start = joinsAnother ? StreetSection.Asphalt + 7.5f : DashGap;
        // A dash is drawn whole or not at all. On a street of length 20 that joins none, dashes
        // start at 2.6, 7.8 and 13; one at 18.2 would end at 20.8.
        for (var at = start; at + DashLength < street.Length; at += DashLength + DashGap)
        {
            if (!IsNear(junctions, street.PositionAt((at + DashLength * 0.5f) / street.Length)))
                Lay(street, at, at + DashLength, 0f, 0.34f, PaintLift, paint);
        }

        if (!joinsAnother) return;

        // Five bars, 0.62 wide and 1.18 from middle to middle, leave gaps of 0.56.
        for (var bar = -2; bar <= 2; bar++)
            Lay(street, StreetSection.Asphalt + 2.9f, StreetSection.Asphalt + 5.5f, bar * 1.18f, 0.62f, PaintLift, paint);
        // Covers one half of the road, from 0.25 beside the centre line to 0.25 short of the kerb.
        Lay(street, StreetSection.Asphalt + 6.5f, StreetSection.Asphalt + 7f,
            StreetSection.Asphalt * 0.5f, StreetSection.Asphalt - 0.5f, PaintLift, paint);
    }

    /// <summary>Adds the two ends of a stored street, from the land's edge to just under the map's road.</summary>
    public void AddStubs(Spline street)
    {
        const float Overlap = 0.25f;
        var (start, end) = shape.SpanOf(street, inset: 0f);
        // On the inner span, the land's edge is at least StreetStub away. If the spans were 0 to
        // 40 and 3 to 37, the stubs would cover 0 to 3.25 and 36.75 to 40.
        var (roadStart, roadEnd) = shape.SpanOf(street, LandPlan.StreetStub);
        AddStub(street, start, roadStart + Overlap);
        AddStub(street, roadEnd - Overlap, end);
    }

    private void AddStub(Spline street, float from, float to)
    {
        var kerb = new LandPaint(LandMaterial.Matte, palette.Kerb);

        // Compensates for the gutter shading, which the shader applies to all of this asphalt.
        var surface = new LandPaint(LandMaterial.Asphalt, palette.Asphalt).Times(1.045f);
        Band(surface, new(-StreetSection.Asphalt, StreetSection.AsphaltLift), new(StreetSection.Asphalt, StreetSection.AsphaltLift));
        for (var side = -1; side <= 1; side += 2)
        {
            // The side's sign mirrors the profile. From the asphalt outwards come the kerb's face,
            // its top, the pavement and the outer face, each starting at the offset where the last
            // one ended.
            var (asphalt, inner, outer) = (StreetSection.Asphalt * side, StreetSection.Kerb * side, StreetSection.Pavement * side);
            Band(kerb.Times(0.91f), new(asphalt - 0.02f * side, 0f), new(asphalt, StreetSection.KerbLift));
            Band(kerb, new(asphalt, StreetSection.KerbLift), new(inner, StreetSection.KerbLift));
            Band(new(LandMaterial.Paving, palette.Paving), new(inner, StreetSection.PavementLift), new(outer, StreetSection.PavementLift));
            Band(kerb.Times(0.86f), new(outer, StreetSection.PavementLift), new(outer + 0.02f * side, 0f));
        }

        // Adds a strip between two points of the street's profile, each (offset to the right, height).
        void Band(LandPaint paint, Vector2 a, Vector2 b) =>
            target.AddFacet(paint, Vectors.Up, Corner(from, a), Corner(to, a), Corner(to, b), Corner(from, b));

        Vector3 Corner(float along, Vector2 profile)
        {
            var position = street.PositionAt(along / street.Length) + Vector3.Cross(Vectors.Up, street.TangentAtDistance(along)) * profile.X;
            return position with { Y = decks.HeightAt(position.X, position.Z) + profile.Y };
        }
    }

    private static bool IsNear(IReadOnlyList<Vector3> junctions, Vector3 position)
    {
        foreach (var junction in junctions)
        {
            // Height is ignored, so a junction on sloping ground clears the same stretch of dashes
            // as one on level ground.
            if (Vector3.Distance(junction with { Y = 0f }, position with { Y = 0f }) < 9f) return true;
        }

        return false;
    }

    private void Lay(Spline line, float from, float to, float aside, float width, float lift, LandPaint paint, int strips = 1) =>
        Lay(line, from, to, aside, width, strips, position => target.Add(
            position with { Y = decks.HeightAt(position.X, position.Z) + lift }, Vectors.Up, paint.Color, (float)paint.Material));

    /// <param name="strips">More than one keeps a wide band above ground that bulges.</param>
    /// <param name="addVertex">Returns the index of a new vertex at a position, whose height is still open.</param>
    private void Lay(Spline line, float from, float to, float aside, float width, int strips, Func<Vector3, int> addVertex)
    {
        // Rounding down can make pieces longer than Step: a dash of 2.6 becomes three of about
        // 0.87. A band shorter than Step still gets one piece.
        var count = Math.Max((int)((to - from) / Step), 1);
        var (previous, current) = (new int[strips + 1], new int[strips + 1]);
        var wasOnLand = false;
        for (var i = 0; i <= count; i++)
        {
            var t = Floats.Lerp(from, to, i / (float)count) / line.Length;
            var position = line.PositionAt(t);
            var across = Vectors.Normalize(Vector3.Cross(Vectors.Up, line.TangentAt(t)));
            var isOnLand = shape.ToEdge(position) < 0f;
            for (var strip = 0; strip <= strips; strip++)
            {
                // Three strips over a width of 2 put vertices at -1, -0.33, 0.33 and 1. Rows off
                // the land are added too, but no quad uses them.
                current[strip] = addVertex(position + across * (aside + width * (strip / (float)strips - 0.5f)));
                if (strip > 0 && i > 0 && isOnLand && wasOnLand)
                    target.AddQuad(previous[strip - 1], current[strip - 1], current[strip], previous[strip]);
            }

            (previous, current, wasOnLand) = (current, previous, isOnLand);
        }
    }
}
