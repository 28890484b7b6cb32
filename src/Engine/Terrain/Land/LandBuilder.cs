/*
 * Turns a land plan into one mesh and reshapes the active terrain tiles below it on the way. Build
 * first refines the tiles and carves the water beds, then samples the resulting heights into a
 * single grid and lays the surfaces over it; sampling earlier would drape them over the old
 * ground. Surfaces, strips, section and board share one MeshBuffer, which becomes the mesh at the
 * end. Nothing is kept here between calls, but the tiles keep their new detail.
 */
using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Makes a piece of land from its plan: shapes the ground of the tiles below it, and builds what is seen of it out of
/// that very ground.
/// </summary>
public static class LandBuilder
{
    /// <summary>
    /// Refining and reading back both divide a tile's cell by this, so their vertices coincide; at
    /// 4, one authored cell becomes 16 fine ones.
    /// </summary>
    private const int PartsPerCell = 4;

    // The lower of two surfaces reaches under the higher one, or a slanted look would pass between them.
    private const float Overlap = 0.2f;

    /// <summary>Shores slope down into the water over these distances from the bank.</summary>
    private static readonly Curve _bed = new(new(-2.4f, 0f), new(3.2f, -2.6f));
    /// <summary>
    /// Blend weight by signed distance, positive inside the water: 9 outside the shore the ground
    /// stays as it is, and at the shore line the bed replaces it fully. The first key has to stay
    /// 0, because the refiner then uses its 9 as the margin beyond which a curve is skipped.
    /// </summary>
    private static readonly Curve _bank = new(new(-9f, 0f), new(0f, 1f));

    /// <summary>Needs active tiles under the whole outline.</summary>
    public static Mesh Build(LandPlan plan, LandPalette palette)
    {
        // Checked before any tile is touched, so a refused plan leaves the ground as it was.
        if (plan.Outline.Count < 3)
            throw new ArgumentException("A piece of land needs an outline of at least three corners.", nameof(plan));

        var shape = new LandShape(plan);
        var area = AreaOf(shape.Outline);
        ShapeGround(shape, area);
        var ground = ReadGround(area);
        GroundPicture.Show(ground);
        var target = new MeshBuffer();
        BuildSurfaces(shape, palette, ground, target);
        BuildStrips(plan, shape, palette, target);
        new LandSection(shape, palette, plan.Level, target).Build();
        LandBoard.Build(shape.Outline, plan.Level - LandSection.Depth + 0.02f, target);
        return target.ToMesh("Land");
    }

    private static Rect AreaOf(Spline outline)
    {
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        for (var i = 0; i < outline.Count; i++)
        {
            min = Vector2.Min(min, new Vector2(outline[i].X, outline[i].Z));
            max = Vector2.Max(max, new Vector2(outline[i].X, outline[i].Z));
        }

        return Rect.FromMinMax(min, max);
    }

    private static void ShapeGround(LandShape shape, Rect area)
    {
        var refiner = new GroundRefiner(PartsPerCell);
        // Tiles outside the area are added too: heights just past a tile's edge are sampled from
        // its neighbour, and refining clears the detail of a tile that the area misses.
        foreach (var tile in Ground.Tiles)
        {
            if (tile.Data != null)
                refiner.Add(tile.Transform.Position, tile.Data);
        }

        // Curves apply in list order, each to the height left by the previous one, so where two
        // waters overlap at full strength the later one decides. They can raise ground as well as
        // dig, since OnlyDigs stays false.
        var curves = new List<GroundCurve>();
        foreach (var water in shape.Waters)
            curves.Add(new GroundCurve(water, _bed, _bank));
        refiner.Refine(area, curves);
    }

    // The tiles' fine cells in one grid, so that a piece may lie across several tiles.
    private static HeightGrid ReadGround(Rect area)
    {
        var tile = Ground.Tiles.Find(candidate => candidate.Data != null)
            ?? throw new InvalidOperationException("There is no ground under the land.");
        var cell = tile.Data!.Heights.CellSize / PartsPerCell;
        var origin = new Vector2(tile.Transform.Position.X, tile.Transform.Position.Z);
        var first = (area.Min - origin) / cell;
        var last = (area.Max - origin) / cell;
        // Leaves at least one fine cell around the area. If it spans 10.3 to 20.6 in fine cells,
        // the grid starts at 9, the size is 11.6, and 13 columns reach 22.
        first = new Vector2(MathF.Floor(first.X) - 1f, MathF.Floor(first.Y) - 1f);
        var size = last - first;
        var ground = new HeightGrid(
            origin + first * cell, cell, (int)MathF.Ceiling(size.X) + 1, (int)MathF.Ceiling(size.Y) + 1);
        for (var row = 0; row <= ground.Rows; row++)
        {
            for (var column = 0; column <= ground.Columns; column++)
                ground[column, row] = Ground.HeightAt(ground.PointAt(column, row));
        }

        return ground;
    }

    private static void BuildSurfaces(LandShape shape, LandPalette palette, HeightGrid ground, MeshBuffer target)
    {
        var edge = new LandField(ground, shape.ToEdge);
        var water = new LandField(ground, shape.ToWater);
        var street = new LandField(ground, shape.ToStreet);
        var square = new LandField(ground, shape.ToSquare);
        var onLand = LandLimit.Below(edge, 0f);
        // Grass runs 0.2 in under the pavement's outer edge, which closes the gap at the seam.
        var besideStreets = LandLimit.Above(street, StreetSection.Pavement - Overlap);
        var besideSquares = LandLimit.Above(square, 0f);
        var mesher = new LandMesher(ground, water, street, target);

        mesher.Cover(new(LandMaterial.Grass, palette.Grass), 0f,
            onLand, besideStreets, besideSquares);
        mesher.Cover(new(LandMaterial.Asphalt, palette.Asphalt), StreetSection.AsphaltLift,
            onLand, LandLimit.Below(street, StreetSection.Asphalt));
        mesher.Cover(new(LandMaterial.Matte, palette.Kerb), StreetSection.KerbLift,
            onLand, new(street, StreetSection.Asphalt, StreetSection.Kerb));
        mesher.Cover(new(LandMaterial.Paving, palette.Paving), StreetSection.PavementLift,
            onLand, new(street, StreetSection.Kerb - Overlap, StreetSection.Pavement));
        mesher.Cover(new(LandMaterial.Paving, palette.Square), 0.3f, onLand, LandLimit.Below(square, 0f), besideStreets);

        var kerb = new LandPaint(LandMaterial.Matte, palette.Kerb);
        mesher.Wall(kerb.Times(0.91f), street, StreetSection.Asphalt, looksOutward: false, 0f, StreetSection.KerbLift, onLand);
        mesher.Wall(kerb.Times(0.86f), street, StreetSection.Pavement, looksOutward: true, -0.2f,
            StreetSection.PavementLift, onLand, besideSquares);
        // The 0.3 repeats the lift of the square's paving above; change both together, or wall and
        // surface no longer meet.
        mesher.Wall(kerb.Times(0.84f), square, 0f, looksOutward: true, -0.2f, 0.3f, onLand, besideStreets);

        foreach (var shore in shape.Waters)
        {
            // Negated, so the distance is below 0 inside the shore, and the limit of 1.4 carries
            // the water that far past the shore line into the bank. Each shore needs its own field
            // because its sheet has its own level.
            var own = new LandField(ground, point => -shore.SignedDistance(point, out _));
            mesher.CoverLevel(new(LandMaterial.Water, palette.Water), LandShape.LevelOf(shore), onLand, LandLimit.Below(own, 1.4f));
        }
    }

    private static void BuildStrips(LandPlan plan, LandShape shape, LandPalette palette, MeshBuffer target)
    {
        var strips = new LandStrips(shape, palette, target);
        foreach (var path in plan.Paths)
            strips.AddPath(LandShape.Line(path, closed: false), path.Width);

        // Collected in a separate pass, since the marks of each street need the junctions of all
        // streets.
        var junctions = new List<Vector3>();
        for (var i = 0; i < shape.Streets.Count; i++)
        {
            if (shape.JunctionOf(i) is { } junction)
                junctions.Add(junction);
        }

        for (var i = 0; i < shape.Streets.Count; i++)
            strips.AddMarks(shape.Streets[i], shape.JunctionOf(i) != null, junctions);
    }
}
