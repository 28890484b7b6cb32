/*
 * Covers the terrain grid with one surface at a time, each cut to shape by limits on fields of
 * distances. The constructor samples the shared fields once, and Build then runs the five kinds of
 * surface in parallel, each into its own buffer, and joins the buffers. Neighbouring surfaces meet
 * because their limits use the same fields with matching thresholds, so a limit changed in one
 * method may need its counterpart changed in another.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Builds the surfaces of a piece of land: grass, streets, squares, quays and water.</summary>
internal sealed class LandSurfaces
{
    public const float SquareLift = 0.3f;
    public const float QuayWidth = 3f;

    // The lower of two surfaces extends under the higher one, or a gap would show at shallow view angles.
    private const float Overlap = 0.2f;

    private readonly LandShape _shape;
    private readonly LandPalette _palette;
    private readonly HeightGrid _ground;
    private readonly List<(LandWater Water, LandField Field)> _waters = [];
    private readonly LandField _water;
    private readonly LandField _street;
    private readonly LandField _square;
    private readonly LandField _quay;
    private readonly LandLimit _onLand;
    private readonly LandLimit _besideStreets;
    private readonly LandLimit _besideSquares;
    private readonly LandLimit _behindQuay;
    private readonly LandLimit _besideShores;
    private readonly HeightGrid _decks;
    private readonly LandField _sand;
    private readonly LandField _lawn;

    public LandSurfaces(LandShape shape, LandPalette palette, HeightGrid ground, HeightGrid decks)
    {
        _shape = shape;
        _palette = palette;
        _ground = ground;
        _decks = decks;
        foreach (var water in shape.Waters)
            _waters.Add((water, new LandField(ground, water.DistanceTo)));
        // NearestOf reads _waters, so the loop above has to run first.
        _water = NearestOf(static _ => true);
        // Stored streets are left out of this field, so grass and squares continue across them.
        _street = new LandField(ground, shape.ToPaintedStreet);
        _square = new LandField(ground, shape.ToSquare);
        _quay = NearestOf(static water => water.IsQuay);
        _onLand = LandLimit.Below(LandField.OfContour(ground, shape.ToEdge), 0f);
        _besideStreets = LandLimit.Above(_street, StreetSection.Pavement - Overlap);
        _besideSquares = LandLimit.Above(_square, 0f);
        _behindQuay = LandLimit.Above(_quay, 0f);

        // A harbour's walls end where it opens to the sea.
        _besideShores = LandLimit.Above(NearestOf(static water => !water.IsQuay), 0f);
        _sand = new LandField(ground, shape.ToSand);
        _lawn = new LandField(ground, shape.ToLawn);
    }

    /// <summary>Builds each surface type separately, in parallel.</summary>
    public void Build(MeshBuffer target)
    {
        Action<LandMesher, LandMesher>[] kinds = [AddMeadows, AddStreets, AddSquares, AddQuays, AddWaters];
        var buffers = new MeshBuffer[kinds.Length];
        ParallelLoop.Run(kinds.Length, i =>
        {
            buffers[i] = new MeshBuffer();
            // Both meshers of a kind write to the same buffer, but no two kinds share one, so the
            // parallel runs need no lock. The fields they read must be complete before this point.
            kinds[i](new LandMesher(_ground, _sand, _lawn, buffers[i]), new LandMesher(_decks, _water, _street, buffers[i]));
        }, isHeavy: true);
        // Appending in the order of the array keeps the mesh independent of which kind finishes
        // first.
        foreach (var buffer in buffers)
            target.Append(buffer);
    }

    private void AddMeadows(LandMesher onGround, LandMesher onDecks)
    {
        // Each limit ends the grass where another surface takes over. The last one lets it run on
        // to 0.5 below the water level, so that no gap shows at the shore.
        onGround.Cover(new(LandMaterial.Grass, _palette.Grass), 0f,
            _onLand, _besideStreets, _besideSquares, LandLimit.Above(_quay, QuayWidth), LandLimit.Above(AboveWater(), -0.5f));
    }

    // Water is opaque, so its bed needs no triangles. Use the lowest water level, because the ground behind a waterfall is
    // visible.
    private LandField AboveWater() => new(_ground, (column, row) =>
    {
        // Between waters at levels 4 and 1, ground at 2 yields 1 and keeps its grass; measured
        // from the upper water it would yield -2 and be cut. Away from water the result is 1,
        // which passes the limit of -0.5.
        var level = float.MaxValue;
        foreach (var (water, distance) in _waters)
        {
            if (distance[column, row] < 1f) level = MathF.Min(level, water.Level);
        }

        return level == float.MaxValue ? 1f : _ground[column, row] - level;
    });

    private void AddStreets(LandMesher onGround, LandMesher onDecks)
    {
        var kerb = new LandPaint(LandMaterial.Matte, _palette.Kerb);
        onDecks.Cover(new(LandMaterial.Asphalt, _palette.Asphalt), StreetSection.AsphaltLift,
            _onLand, LandLimit.Below(_street, StreetSection.Asphalt));
        onDecks.Cover(kerb, StreetSection.KerbLift, _onLand, new(_street, StreetSection.Asphalt, StreetSection.Kerb));
        // The pavement begins 0.2 inside the kerb's outer border, so it runs on beneath the kerb.
        onDecks.Cover(new(LandMaterial.Paving, _palette.Paving), StreetSection.PavementLift,
            _onLand, new(_street, StreetSection.Kerb - Overlap, StreetSection.Pavement));
        onDecks.Wall(kerb.Times(0.91f), _street, StreetSection.Asphalt, facesOutward: false, 0f, StreetSection.KerbLift, _onLand);
        // Starts 0.2 below the ground to leave no slit under the pavement. It is left out where
        // the pavement borders a square or crosses water.
        onDecks.Wall(kerb.Times(0.86f), _street, StreetSection.Pavement, facesOutward: true, -0.2f,
            StreetSection.PavementLift, _onLand, _besideSquares, LandLimit.Above(_water, 0f));
    }

    private void AddSquares(LandMesher onGround, LandMesher onDecks)
    {
        // A square reaches right up to the quay's wall. AddQuays paves only the part of the rim
        // outside squares, with the same paint and lift, so the two join level.
        onGround.Cover(new(LandMaterial.Paving, _palette.Square), SquareLift,
            _onLand, LandLimit.Below(_square, 0f), _besideStreets, _behindQuay);
        // Near a quay the rim continues at the square's height, so there is no step to close.
        onGround.Wall(new LandPaint(LandMaterial.Matte, _palette.Kerb).Times(0.84f), _square, 0f, facesOutward: true, -0.2f,
            SquareLift, _onLand, _besideStreets, LandLimit.Above(_quay, QuayWidth));
    }

    private void AddQuays(LandMesher onGround, LandMesher onDecks)
    {
        var stone = new LandPaint(LandMaterial.Matte, _palette.Stone);
        var rim = new LandLimit(_quay, 0f, QuayWidth);
        onGround.Cover(new(LandMaterial.Paving, _palette.Square), SquareLift, _onLand, rim, _besideShores, _besideStreets, _besideSquares);
        onGround.Wall(stone, _quay, QuayWidth, facesOutward: true, -0.2f, SquareLift,
            _onLand, _besideShores, _besideStreets, _besideSquares);

        // The wall extends into the water; its top is a row of lighter stones.
        onGround.Wall(stone.Times(0.85f), _quay, 0f, facesOutward: false, -1.6f, 0f, _onLand, _besideShores, _besideStreets);
        // Unlike the wall at the back of the rim, the two at the water are not cut at squares,
        // because a square also ends at distance 0 and needs them there.
        onGround.Wall(stone.Times(1.08f), _quay, 0f, facesOutward: false, 0f, SquareLift, _onLand, _besideShores, _besideStreets);
    }

    private void AddWaters(LandMesher onGround, LandMesher onDecks)
    {
        foreach (var (water, own) in _waters)
        {
            // Water extends under a natural shore, but ends exactly at a quay wall.
            var paint = new LandPaint(LandMaterial.Water, _palette.Water);
            var reach = LandLimit.Below(own, water.IsQuay ? 0f : 1.4f);
            var lower = _shape.Waters.Where(water.FallsInto).ToArray();
            // Water that falls into no other is one level sheet; the rest is split into a sheet
            // and a fall.
            if (lower.Length == 0)
            {
                onGround.CoverLevel(paint, water.Level, _onLand, reach);
                continue;
            }

            var edge = NearestOf(lower.Contains);
            // The sheet stops short of the lower water, where the fall takes over. The 0.1 makes
            // the sheet reach slightly past the distance Bend.
            onGround.CoverLevel(paint, water.Level, _onLand, LandLimit.Below(own, 0.5f), LandLimit.Above(edge, LandWaterfall.Bend - 0.1f));
            // Min throws on an empty array, which the branch above rules out. With several waters
            // below, the fall goes down to the lowest.
            onGround.Waterfall(paint with { Material = LandMaterial.Fall }, edge, lower.Min(other => other.Level), water.Level,
                _onLand, LandLimit.Below(own, 0.4f));
        }
    }

    /// <summary>
    /// Combines the distances already sampled for each water instead of querying the shape again.
    /// </summary>
    private LandField NearestOf(Func<LandWater, bool> predicate) =>
        new(_ground, _waters.Where(entry => predicate(entry.Water)).Select(entry => entry.Field).ToArray());
}
