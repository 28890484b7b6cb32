using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>Covers a piece of land with what lies on it: grass, fields, streets, squares, quays, waters and the bridges over them.</summary>
internal sealed class LandSurfaces
{
    public const float SquareLift = 0.3f;
    public const float QuayWidth = 3f;

    // The lower of two surfaces reaches under the higher one, or a slanted look would pass between them.
    private const float Overlap = 0.2f;

    private readonly LandShape _shape;
    private readonly LandPalette _palette;
    private readonly IReadOnlyList<LandCrop> _fields;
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

    public LandSurfaces(
        LandShape shape, IReadOnlyList<LandCrop> fields, LandPalette palette, HeightGrid ground, HeightGrid decks)
    {
        _shape = shape;
        _fields = fields;
        _palette = palette;
        _ground = ground;
        _decks = decks;
        foreach (var water in shape.Waters)
            _waters.Add((water, new LandField(ground, water.DistanceTo)));
        _water = NearestOf(static _ => true);
        _street = new LandField(ground, shape.ToStreet);
        _square = new LandField(ground, shape.ToSquare);
        _quay = NearestOf(static water => water.IsQuay);
        _onLand = LandLimit.Below(new LandField(ground, shape.ToEdge), 0f);
        _besideStreets = LandLimit.Above(_street, StreetSection.Pavement - Overlap);
        _besideSquares = LandLimit.Above(_square, 0f);
        _behindQuay = LandLimit.Above(_quay, 0f);

        // Where a harbour opens to the sea its walls end.
        _besideShores = LandLimit.Above(NearestOf(static water => !water.IsQuay), 0f);
        _sand = new LandField(ground, shape.ToSand);
    }

    /// <summary>Every kind of surface is cut out on its own, all of them side by side.</summary>
    public void Build(MeshBuffer target)
    {
        Action<LandMesher, LandMesher>[] kinds =
            [AddMeadows, .. Enumerable.Range(0, _fields.Count).Select(FieldAdder), AddStreets, AddSquares, AddQuays, AddBridges, AddWaters];
        var made = new MeshBuffer[kinds.Length];
        ParallelLoop.Run(kinds.Length, i =>
        {
            made[i] = new MeshBuffer();
            kinds[i](new LandMesher(_ground, _sand, _street, made[i]), new LandMesher(_decks, _water, _street, made[i]));
        }, isHeavy: true);
        foreach (var buffer in made)
            target.Append(buffer);
    }

    private void AddMeadows(LandMesher onGround, LandMesher onDecks)
    {
        var meadow = _palette.IsSnowy ? LandMaterial.Snow : LandMaterial.Grass;
        var aboveSnowLine = new LandField(_ground, AboveSnowLine);
        onGround.Cover(new(meadow, _palette.Grass), 0f,
            _onLand, _besideStreets, _besideSquares, LandLimit.Above(_quay, QuayWidth), LandLimit.Below(aboveSnowLine, 0f));
        onGround.Cover(new(LandMaterial.Snow, _palette.Snow), 0f, _onLand, LandLimit.Above(aboveSnowLine, 0f));
    }

    private float AboveSnowLine(Vector3 place) =>
        _ground.HeightAt(place.X, place.Z) - _palette.SnowLine - 7f * (Noise.At(new Vector3(place.X * 0.17f, 4f, place.Z * 0.17f)) - 0.5f);

    private Action<LandMesher, LandMesher> FieldAdder(int field) => (onGround, _) =>
    {
        var (color, height, across) = (_fields[field].Color, _fields[field].Height, _fields[field].Across);
        var toField = new LandField(_ground, place => _shape.ToField(field, place));
        onGround.CoverInRows(new LandPaint(LandMaterial.Crop, color), height, across, _onLand, _besideStreets, LandLimit.Below(toField, 0f));
        onGround.Wall(new LandPaint(LandMaterial.Matte, color).Times(0.8f), toField, 0f, looksOutward: true, 0f, height, _onLand, _besideStreets);
    };

    private void AddStreets(LandMesher onGround, LandMesher onDecks)
    {
        var kerb = new LandPaint(LandMaterial.Matte, _palette.Kerb);
        onDecks.Cover(new(LandMaterial.Asphalt, _palette.Asphalt), StreetSection.AsphaltLift,
            _onLand, LandLimit.Below(_street, StreetSection.Asphalt));
        onDecks.Cover(kerb, StreetSection.KerbLift, _onLand, new(_street, StreetSection.Asphalt, StreetSection.Kerb));
        onDecks.Cover(new(LandMaterial.Paving, _palette.Paving), StreetSection.PavementLift,
            _onLand, new(_street, StreetSection.Kerb - Overlap, StreetSection.Pavement));
        onDecks.Wall(kerb.Times(0.91f), _street, StreetSection.Asphalt, looksOutward: false, 0f, StreetSection.KerbLift, _onLand);
        onDecks.Wall(kerb.Times(0.86f), _street, StreetSection.Pavement, looksOutward: true, -0.2f,
            StreetSection.PavementLift, _onLand, _besideSquares, LandLimit.Above(_water, 0f));
    }

    private void AddSquares(LandMesher onGround, LandMesher onDecks)
    {
        onGround.Cover(new(LandMaterial.Paving, _palette.Square), SquareLift,
            _onLand, LandLimit.Below(_square, 0f), _besideStreets, _behindQuay);
        onGround.Wall(new LandPaint(LandMaterial.Matte, _palette.Kerb).Times(0.84f), _square, 0f, looksOutward: true, -0.2f,
            SquareLift, _onLand, _besideStreets, LandLimit.Above(_quay, QuayWidth));
    }

    private void AddQuays(LandMesher onGround, LandMesher onDecks)
    {
        var stone = new LandPaint(LandMaterial.Matte, _palette.Stone);
        var rim = new LandLimit(_quay, 0f, QuayWidth);
        onGround.Cover(new(LandMaterial.Paving, _palette.Square), SquareLift, _onLand, rim, _besideShores, _besideStreets, _besideSquares);
        onGround.Wall(stone, _quay, QuayWidth, looksOutward: true, -0.2f, SquareLift,
            _onLand, _besideShores, _besideStreets, _besideSquares);

        // The wall stands in the water; its top is a row of lighter stones.
        onGround.Wall(stone.Times(0.85f), _quay, 0f, looksOutward: false, -1.6f, 0f, _onLand, _besideShores, _besideStreets);
        onGround.Wall(stone.Times(1.08f), _quay, 0f, looksOutward: false, 0f, SquareLift, _onLand, _besideShores, _besideStreets);
    }

    // A street that meets water rises over it between two low walls.
    private void AddBridges(LandMesher onGround, LandMesher onDecks)
    {
        const float RailWidth = 0.6f, RailHeight = 1.05f, Rampart = 1.8f;
        var stone = new LandPaint(LandMaterial.Matte, _palette.Stone).Times(0.92f);
        var overWater = LandLimit.Below(_water, 0f);
        var rail = new LandLimit(_street, StreetSection.Pavement - RailWidth, StreetSection.Pavement);
        onDecks.Cover(stone.Times(1.08f), RailHeight, _onLand, overWater, rail);
        onDecks.Wall(stone, _street, StreetSection.Pavement, looksOutward: true, ArchAt, RailHeight, _onLand, overWater);
        onDecks.Wall(stone, _street, rail.Min, looksOutward: false, StreetSection.PavementLift, RailHeight, _onLand, overWater);
        onDecks.Wall(stone, _water, 0f, looksOutward: true, StreetSection.PavementLift, RailHeight, _onLand, rail);

        // The ramps on both banks, and the abutments on which the bridge lies.
        onDecks.Wall(stone.Times(0.95f), _street, StreetSection.Pavement, looksOutward: true, -Rampart, -0.2f,
            _onLand, new(_water, 0f, LandShape.RampLength));
        onDecks.Wall(stone.Times(0.8f), _water, 0f, looksOutward: false, -Rampart - 1.5f, 0f,
            _onLand, LandLimit.Below(_street, StreetSection.Pavement));

        // A quarter of an ellipse from the bank to the thin middle.
        static float ArchAt(float toWater)
        {
            const float Span = 5.2f, Crown = -0.7f, Springing = -3.6f;
            var rest = 1f - Floats.Clamp01(-toWater / Span);
            return Floats.Lerp(Springing, Crown, MathF.Sqrt(1f - rest * rest));
        }
    }

    private void AddWaters(LandMesher onGround, LandMesher onDecks)
    {
        foreach (var (water, own) in _waters)
        {
            // A natural shore runs out under the water's rim; a wall stops it.
            var paint = new LandPaint(LandMaterial.Water, _palette.Water);
            var reach = LandLimit.Below(own, water.IsQuay ? 0f : 1.4f);
            var lower = _shape.Waters.Where(water.FallsInto).ToArray();
            if (lower.Length == 0)
            {
                onGround.CoverLevel(paint, water.Level, _onLand, reach);
                continue;
            }

            var edge = NearestOf(lower.Contains);
            onGround.CoverLevel(paint, water.Level, _onLand, reach, LandLimit.Above(edge, 0f));
            onGround.Curtain(paint with { Material = LandMaterial.Fall }, edge, lower.Min(other => other.Level), water.Level,
                _onLand, LandLimit.Below(own, 0.4f));
        }
    }

    private LandField NearestOf(Func<LandWater, bool> isMeant) =>
        new(_ground, _waters.Where(entry => isMeant(entry.Water)).Select(entry => entry.Field).ToArray());
}
