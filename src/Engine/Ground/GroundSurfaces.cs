/*
 * Builds the ground mesh and the water mesh from the distances and heights of a planned ground.
 * Areas go through Fill, which triangulates the clipped pieces from the regions; upright sides go
 * through Wall, which follows a traced border; paths and road marks go through Strip, which
 * follows a line and needs no grid. All three write to the one mesh of the instance and set its
 * surface before they add corners. Each build makes its own instance, so ground and water share
 * neither mesh nor samples.
 */
using System.Numerics;
using Border = Korvex.Engine.GroundRegions.Border;

namespace Korvex.Engine;

/// <summary>The top of a piece of land: meadow, streets with kerb and pavement, squares, paths and water.</summary>
public sealed class GroundSurfaces
{
    /// <summary>
    /// Heights over the bare ground. They set the layers: road marks at 0.09 lie just over the
    /// asphalt, and the kerb's top stands 0.28 above it.
    /// </summary>
    private const float AsphaltLift = 0.06f;
    private const float KerbLift = 0.34f;
    private const float PavementLift = 0.32f;
    private const float SquareLift = 0.30f;

    private readonly PlannedGround _ground;
    private readonly GroundPaint _paint;
    private readonly GroundRegions _regions;
    private readonly GroundMesh _mesh = new();
    private readonly Border _land;

    private GroundSurfaces(PlannedGround ground)
    {
        _ground = ground;
        _paint = GroundPaint.Of(ground.Season);
        _regions = new GroundRegions(ground.Outline);
        _land = new Border(ground.Outline.Distance);
    }

    public static Mesh Build(PlannedGround ground)
    {
        var surfaces = new GroundSurfaces(ground);
        surfaces.AddMeadow();
        surfaces.AddStreets();
        surfaces.AddSquares();
        surfaces.AddPaths();
        surfaces.AddMarks();
        return surfaces._mesh.ToMesh("Ground");
    }

    public static Mesh BuildWater(PlannedGround ground)
    {
        var surfaces = new GroundSurfaces(ground);
        // The sheet reaches 1.4 m past the bank, where the ground climbs, so the visible waterline
        // is where the two cross and not the cut edge of the sheet. The meadow is not cut by water
        // and forms the bed.
        surfaces.Fill(Surface.Water, surfaces._paint.Water, at => ground.WaterLevel, isFlat: true,
            at => new Vector2(ground.Water(at), 0), surfaces._land, new Border(ground.Water, -1.4f));
        return surfaces._mesh.ToMesh("Water");
    }

    /// <summary>
    /// The meadow starts 6.65 m from the middle of a street, 0.25 m under the pavement that ends at
    /// 6.9, so no gap opens between them. Without streets or squares those distances are 99 and cut
    /// nothing away.
    /// </summary>
    private void AddMeadow() => Fill(_paint.Cover, _paint.Grass, _ground.Height, false, DetailsAt,
        _land, new Border(_ground.Street, -PlannedGround.Pavement + 0.25f, true), new Border(_ground.Square, 0, true));

    private void AddStreets()
    {
        if (_ground.Streets.Count == 0) return;
        Fill(Surface.Asphalt, _paint.Asphalt, at => _ground.Height(at) + AsphaltLift, false, at => new Vector2(0, _ground.Street(at)),
            _land, new Border(_ground.Street, -PlannedGround.Asphalt));
        // Two borders on the same distance make a band: at most 4.9 and at least 4.5 leaves a kerb
        // 0.4 m wide, less than a cell.
        Fill(Surface.Matte, GroundPaint.KerbTop, at => _ground.Height(at) + KerbLift, false, DetailsAt,
            _land, new Border(_ground.Street, -PlannedGround.Kerb), new Border(_ground.Street, -PlannedGround.Asphalt, true));
        Fill(Surface.Paving, GroundPaint.Pavement, at => _ground.Height(at) + PavementLift, false, DetailsAt,
            _land, new Border(_ground.Street, -PlannedGround.Pavement), new Border(_ground.Street, -PlannedGround.Kerb, true));
        // Faces the roadway. Its foot is at the bare ground, 0.06 below the asphalt, so the joint
        // is closed.
        Wall(new Border(_ground.Street, -PlannedGround.Asphalt), GroundPaint.KerbSide, 0, KerbLift, facesInwards: true, _ => true);
        // The outer side starts below the meadow for the same reason. It is left out inside a
        // square, where paving of nearly the same height adjoins.
        Wall(new Border(_ground.Street, -PlannedGround.Pavement), GroundPaint.PavementSide, -0.2f, PavementLift, facesInwards: false,
            at => _ground.Square(at) > 0);
    }

    private void AddSquares()
    {
        // Squares give way to the pavement, which is not cut by them; the meadow in turn gives way
        // to squares.
        Fill(Surface.Paving, GroundPaint.Square, at => _ground.Height(at) + SquareLift, false, DetailsAt,
            _land, new Border(_ground.Square), new Border(_ground.Street, -PlannedGround.Pavement, true));
        Wall(new Border(_ground.Square), GroundPaint.SquareSide, -0.2f, SquareLift, facesInwards: false,
            at => _ground.Street(at) > PlannedGround.Pavement);
    }

    private void AddPaths()
    {
        foreach (var (line, width) in _ground.Paths) Strip(line, 0, line.Length, 0, width, 0.13f, GroundPaint.Path, Surface.Paving);
    }

    /// <summary>Dashes along the middle, and a crossing with a stop line where a side street begins.</summary>
    private void AddMarks()
    {
        const float Every = 5.2f, Dash = 2.6f, Lift = 0.09f, Thin = 0.34f;
        if (_ground.Streets.Count == 0) return;
        var main = _ground.Streets[0];
        for (var at = 2f; at < main.Length - 2; at += Every)
        {
            var middle = main.At(at + Dash / 2).Position;
            // Leaves the junctions free of dashes. With no side street the test holds for every
            // dash.
            if (_ground.Streets.Skip(1).All(s => Vector2.Distance(s.Start, middle) >= 9))
                Strip(main, at, at + Dash, 0, Thin, Lift, GroundPaint.Line, Surface.Matte);
        }

        foreach (var street in _ground.Streets.Skip(1))
        {
            const float Edge = PlannedGround.Asphalt;
            for (var at = Edge + 7.5f; at < street.Length - 2; at += Every)
                Strip(street, at, at + Dash, 0, Thin, Lift, GroundPaint.Line, Surface.Matte);
            Crossing(street, Edge + 4.2f);
            // Offset 2.25 and width 4 cover 0.25 to 4.25 m from the middle, one half of the
            // roadway.
            Strip(street, Edge + 6.5f, Edge + 7, Edge / 2, Edge - 0.5f, Lift, GroundPaint.Line, Surface.Matte);
        }
    }

    private void Crossing(GroundLine street, float at)
    {
        // Seven stripes, 0.62 wide and 0.56 apart, reach 3.85 m to each side and so stay on the
        // asphalt.
        for (var stripe = -3; stripe <= 3; stripe++)
            Strip(street, at - 1.3f, at + 1.3f, stripe * 1.18f, 0.62f, 0.09f, GroundPaint.Line, Surface.Matte);
    }

    private Vector2 DetailsAt(Vector2 at) => new(_ground.Water(at), _ground.Street(at));

    private void Fill(Surface surface, Color color, Func<Vector2, float> height, bool isFlat, Func<Vector2, Vector2> details,
        params ReadOnlySpan<Border> borders)
    {
        _mesh.Surface = surface;
        // Neighbouring pieces share corners within one call only, since another surface needs its
        // own height, colour and details at the same place.
        var known = new Dictionary<Vector2, int>();
        var corners = new List<int>();
        _regions.Fill(borders, piece =>
        {
            corners.Clear();
            foreach (var at in piece)
            {
                if (!known.TryGetValue(at, out var corner))
                    known[at] = corner = _mesh.Add(new Vector3(at.X, height(at), at.Y), isFlat ? Vector3.UnitY : _ground.Normal(at), color, details(at));
                corners.Add(corner);
            }

            // Cuts put corners on the edges of a convex cell, so a piece stays convex and a fan
            // from its first corner covers it; five corners give three triangles.
            for (var i = 2; i < corners.Count; i++) _mesh.Triangle(corners[0], corners[i - 1], corners[i]);
        });
    }

    /// <summary>An upright band along a border, between two heights over the ground.</summary>
    private void Wall(Border border, Color color, float from, float to, bool facesInwards, Func<Vector2, bool> keeps)
    {
        _mesh.Surface = Surface.Matte;
        _mesh.Details = Vector2.Zero;
        _regions.Trace(border, (a, b) =>
        {
            // Trace knows nothing of the land's rim, so that is tested here. A stretch is kept or
            // dropped whole.
            if (!keeps(a) || !keeps(b) || _ground.Outline.Distance(a) > 0 || _ground.Outline.Distance(b) > 0) return;
            var (na, nb) = (Away(a), Away(b));
            // The upper normals lean upwards, which shades the top edge as if it were rounded.
            _mesh.Quad(Corner(a, from, na), Corner(b, from, nb), Corner(b, to, Vector3.Normalize(nb + Vector3.UnitY * 0.9f)),
                Corner(a, to, Vector3.Normalize(na + Vector3.UnitY * 0.9f)));
        });

        int Corner(Vector2 at, float lift, Vector3 normal) => _mesh.Add(new Vector3(at.X, _ground.Height(at) + lift, at.Y), normal, color);

        Vector3 Away(Vector2 at)
        {
            const float Step = 0.4f;
            var (x, z) = (new Vector2(Step, 0), new Vector2(0, Step));
            // The distance grows away from the street or square, so its slope points outwards. The
            // offset would cancel out and is not needed.
            var slope = new Vector3(border.Distance(at + x) - border.Distance(at - x), 0, border.Distance(at + z) - border.Distance(at - z));
            return Vectors.Normalize(slope) * (facesInwards ? -1 : 1);
        }
    }

    /// <summary>A painted strip that follows a line and the ground.</summary>
    private void Strip(GroundLine line, float from, float to, float aside, float width, float lift, Color color, Surface surface)
    {
        const float Step = 0.7f;
        _mesh.Surface = surface;
        _mesh.Details = Vector2.Zero;
        // Rounded down, so a dash of 2.6 m gets three pieces of about 0.87, and the stop line of
        // 0.5 m still gets one.
        var pieces = Math.Max(1, (int)((to - from) / Step));
        var (left, right) = (-1, -1);
        for (var i = 0; i <= pieces; i++)
        {
            var (middle, direction) = line.At(from + (to - from) * i / pieces);
            var side = new Vector2(direction.Y, -direction.X);
            var (nextLeft, nextRight) = (Corner(middle + side * (aside - width / 2)), Corner(middle + side * (aside + width / 2)));
            // Strips are not clipped, so a piece is drawn only if its far end lies more than 0.37
            // m inside the rim. The first round has no earlier corners to join.
            if (i > 0 && _ground.Outline.Distance(middle + side * aside) < -0.02f - Step / 2) _mesh.Quad(left, right, nextRight, nextLeft);
            (left, right) = (nextLeft, nextRight);
        }

        int Corner(Vector2 at) => _mesh.Add(new Vector3(at.X, _ground.Height(at) + lift, at.Y), _ground.Normal(at), color);
    }
}
