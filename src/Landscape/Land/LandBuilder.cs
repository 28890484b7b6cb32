/*
 * Turns a land plan into one mesh, in an order that matters. The terrain tiles are shaped first,
 * then their heights are copied into one grid, and a second grid, the decks, adds the bridge
 * heights. Covering and scenery are generated from these grids as tasks, while strips, section and
 * board are built on the calling thread. Work that runs in parallel fills different buffers, which
 * are joined once the tasks concerned have finished. Only then do the tiles themselves receive the
 * bridge heights.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Builds a piece of land from its plan: deforms the terrain tiles under it, then generates the mesh from that terrain.</summary>
internal static class LandBuilder
{
    /// <summary>
    /// Fine cells along each side of a terrain cell. The refiner and ReadGround must agree on it: a
    /// terrain cell of 2 gives grid cells of 0.5.
    /// </summary>
    private const int PartsPerCell = 4;

    /// <summary>Needs active tiles under the whole outline.</summary>
    public static Mesh Build(LandShape shape, LandPalette palette)
    {
        var area = AreaOf(shape.Outline);
        ShapeGround(shape, area);
        var ground = ReadGround(area);
        // These values are heights, not distances: Raised and RaiseTiles add them to the ground,
        // so 0 leaves a vertex where it is.
        var bridges = new LandField(ground, shape.BridgeAt);
        var decks = Raised(ground, bridges);
        TerrainHeightMap.Show(decks);

        var target = new MeshBuffer();
        // This task writes straight into the target, so nothing may be appended there until it has
        // been awaited.
        var covering = Task.Run(() => new LandSurfaces(shape, palette, ground, decks).Build(target));
        var scenery = Task.Run(() => BuildScenery(shape, palette, ground, decks));
        var strips = new MeshBuffer();
        BuildStrips(shape, palette, decks, strips);
        var board = new MeshBuffer();
        new LandSection(shape, palette, board).Build();
        LandBoard.Build(shape.Outline, shape.Plan.Level - LandSection.Depth + 0.02f, board);
        covering.GetAwaiter().GetResult();
        target.Append(strips);
        target.Append(scenery.GetAwaiter().GetResult());
        target.Append(board);
        RaiseTiles(ground, bridges);
        // Merging follows the last append, so that equal vertices from different buffers are
        // joined too.
        target.MergeEqualVertices();
        return target.ToMesh("Land");
    }

    private static Rect AreaOf(Spline outline)
    {
        // Starting from the opposite extremes lets the first point replace both. The rectangle's Y
        // holds world Z.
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
        foreach (var tile in Ground.Tiles)
        {
            if (tile.Data != null) refiner.Add(tile.Transform.Position, tile.Data);
        }

        var curves = new List<GroundCurve>();
        foreach (var terrace in shape.Plan.Terraces)
            curves.Add(Levelling(LandShape.Line(terrace, closed: true), terrace, margin: 0f));
        foreach (var water in shape.Waters)
            curves.Add(water.Bank);

        // The margin also levels the cells that a lawn's edge crosses.
        foreach (var lawn in shape.Plan.Lawns)
            curves.Add(Levelling(RoundedPolygon.Build(lawn.Points, 0f), lawn, margin: 1.2f));
        foreach (var water in shape.Waters)
            curves.Add(water.Bed);
        refiner.Refine(area, curves);
    }

    /// <summary>
    /// The second curve fades the levelling out over the bank. With a bank of 3 and a margin of 1.2
    /// it rises from 0 at -4.2 to 1 at -1.2; without a margin it reaches 1 on the line itself.
    /// </summary>
    private static GroundCurve Levelling(Spline line, LandLine authored, float margin) => new(
        line, new Curve(new CurveKey(0f, 0f)), new Curve(new(-margin - authored.Bank, 0f), new(-margin, 1f)), IsInverted: authored.IsOutside);

    // Copies the tiles' fine heights into one grid, so that the land can span several tiles.
    private static HeightGrid ReadGround(Rect area)
    {
        // The first tile with data sets the cell size and lattice of the whole grid, so the other
        // tiles have to share both.
        var tile = Ground.Tiles.Find(candidate => candidate.Data != null)
            ?? throw new InvalidOperationException("There is no ground under the land.");
        var cell = tile.Data!.Heights.CellSize / PartsPerCell;
        var origin = new Vector2(tile.Transform.Position.X, tile.Transform.Position.Z);
        var first = (area.Min - origin) / cell;
        var last = (area.Max - origin) / cell;
        // Rounding down to whole cells keeps the grid on the tile's fine vertices, and one more
        // cell leaves a border. With cells of 0.5, an origin of 0 and an area from 3.3 to 10.2,
        // this turns 6.6 into 5, and 17 columns then reach from 2.5 to 11.
        first = new Vector2(MathF.Floor(first.X) - 1f, MathF.Floor(first.Y) - 1f);
        var size = last - first;
        var ground = new HeightGrid(
            origin + first * cell, cell, (int)MathF.Ceiling(size.X) + 1, (int)MathF.Ceiling(size.Y) + 1);
        Ground.CopyTo(ground);
        return ground;
    }

    // The surface for streets: the terrain, raised to the bridge decks over water.
    private static HeightGrid Raised(HeightGrid ground, LandField bridges)
    {
        // A separate grid, because the scenery still needs the unraised ground.
        var decks = new HeightGrid(ground.Corner, ground.CellSize, ground.Columns, ground.Rows);
        for (var row = 0; row <= ground.Rows; row++)
        {
            for (var column = 0; column <= ground.Columns; column++)
                decks[column, row] = ground[column, row] + bridges[column, row];
        }

        return decks;
    }

    // Makes height queries and raycasts hit bridge decks instead of the river bed. This runs after the mesh is built, because the
    // banks and the cut edge must follow the original terrain.
    private static void RaiseTiles(HeightGrid ground, LandField bridges)
    {
        foreach (var tile in Ground.Tiles)
        {
            if (tile.Data?.Detail is not { } detail) continue;

            var corner = new Vector2(tile.Transform.Position.X, tile.Transform.Position.Z) + detail.Corner;
            var first = (corner - ground.Corner) / ground.CellSize;
            // The tile's first vertex in grid coordinates, negative if the tile starts before the
            // grid. Rounding removes float error. With left at -5, the loop starts at tile column
            // 5, which reads grid column 0.
            var (left, below) = ((int)MathF.Round(first.X), (int)MathF.Round(first.Y));
            for (var row = Math.Max(0, -below); row <= Math.Min(detail.Rows, ground.Rows - below); row++)
            {
                for (var column = Math.Max(0, -left); column <= Math.Min(detail.Columns, ground.Columns - left); column++)
                    detail[column, row] += bridges[column + left, row + below];
            }

            tile.Data.MarkChanged();
        }
    }

    private static void BuildStrips(LandShape shape, LandPalette palette, HeightGrid decks, MeshBuffer target)
    {
        var strips = new LandStrips(shape, palette, decks, target);
        foreach (var path in shape.Plan.Paths)
        {
            var line = LandShape.Line(path, closed: false);
            if (path.IsTrodden) strips.AddTroddenPath(line, path.Width);
            else strips.AddPath(line, path.Width);
        }

        // Collected in a pass of its own, because AddMarks receives the junctions of all streets,
        // including later and stored ones.
        var junctions = new List<Vector3>();
        for (var i = 0; i < shape.Streets.Count; i++)
        {
            if (shape.JunctionOf(i) is { } junction) junctions.Add(junction);
        }

        for (var i = 0; i < shape.Streets.Count; i++)
        {
            if (shape.Plan.Streets[i].IsStored) strips.AddStubs(shape.Streets[i]);
            else strips.AddMarks(shape.Streets[i], shape.JunctionOf(i) != null, junctions);
        }
    }

    private static MeshBuffer BuildScenery(LandShape shape, LandPalette palette, HeightGrid ground, HeightGrid decks)
    {
        var target = new MeshBuffer();
        var rock = new RockSurface(shape, palette, ground, target);
        // One instance serves all terraces and draws from a single seeded random sequence, so
        // reordering the terraces changes the shape of the rocks.
        var cliffs = new LandCliffs(shape, palette, ground, rock);
        foreach (var terrace in shape.Plan.Terraces.Where(static terrace => terrace.IsCliff))
            cliffs.Add(terrace);
        var peaks = new LandPeaks(palette, rock);
        foreach (var peak in shape.Plan.Peaks)
            peaks.Add(peak);

        var crops = new LandCropRows(shape, ground, target);
        for (var i = 0; i < shape.Plan.Fields.Count; i++)
            crops.Add(i, shape.Plan.Fields[i]);

        var bridges = new LandBridges(shape, palette, ground, decks, target);
        foreach (var street in shape.Streets)
            bridges.Add(street);
        return target;
    }
}
