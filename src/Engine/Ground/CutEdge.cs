/*
 * Builds one mesh of the vertical section round the land, with the wooden board beneath it. Build
 * walks the outline in steps of about half a metre, and AddFace turns each pair of neighbouring
 * points into bands stacked from the ground down to Bottom. Stones are then scattered over the
 * faces and the board is added. All parts share one GroundMesh, which stamps its current Surface
 * on each new corner, so a method must set Surface before it adds any.
 */
using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// The cut face round a piece of land, and the board on which it stands. The cut is honest: what lies on top is seen in
/// the section, asphalt over gravel, water over sand, turf over earth.
/// </summary>
public sealed class CutEdge
{
    private const float Bottom = -9.5f;
    private const float Step = 0.5f;
    private const float Turf = 1.05f;
    /// <summary>
    /// Depth of street and base together. AddStreet fills it, and AddFace starts the earth no
    /// higher than its lower end.
    /// </summary>
    private const float StreetBed = 1.25f;

    /// <summary>Earth from top to bottom: where it begins under the ground, and how much the border wavers.</summary>
    private static readonly (float Depth, Color Color, float Waver)[] _layers =
    [
        (0, default, 0), (Turf, Color.Parse("#8A5F45"), 0.35f), (2.7f, Color.Parse("#A87450"), 0.6f),
        (5, Color.Parse("#C08C62"), 0.8f), (7.4f, Color.Parse("#9C8B80"), 0.5f),
    ];

    private static readonly Color[] _stones = [Color.Parse("#CDBFAE"), Color.Parse("#B7A594"), Color.Parse("#DCC9AC")];

    private readonly IGround _ground;
    private readonly GroundOutline _outline;
    private readonly List<(Vector2 Position, Vector2 Outward)> _line;
    private readonly GroundMesh _mesh = new();
    private readonly Color _turf;

    private CutEdge(IGround ground, GroundOutline outline, Color turf)
    {
        (_ground, _outline, _turf) = (ground, outline, turf);
        _line = outline.Walk(Step);
    }

    public static Mesh Build(IGround ground, GroundOutline outline, Color turf)
    {
        var edge = new CutEdge(ground, outline, turf);
        for (var i = 0; i < edge._line.Count; i++) edge.AddFace(i);
        edge.AddStones();
        edge.AddBoard();
        return edge._mesh.ToMesh("Cut edge");
    }

    private void AddFace(int i)
    {
        var (a, b) = (_line[i], _line[(i + 1) % _line.Count]);
        // Street and water are judged once, at the middle, so a face has one kind of top
        // throughout. Heights are read at the two ends, which lets the earth borders of
        // neighbouring faces meet.
        var middle = (a.Position + b.Position) / 2;
        var (street, water) = (_ground.Street(middle), _ground.Water(middle));
        var isAsphalt = street < PlannedGround.Asphalt;
        var isPaved = street < PlannedGround.Pavement;
        var lift = isAsphalt ? 0.06f : isPaved ? 0.32f : 0;
        var (ha, hb) = (_ground.Height(a.Position), _ground.Height(b.Position));
        var (ta, tb) = (ha + lift, hb + lift);
        var isWet = water < 1.2f && _ground.Height(middle) < _ground.WaterLevel;
        if (isWet) AddWater(a, b, ha, hb);
        if (isPaved) AddStreet(a, b, ta, tb, isAsphalt);
        else if (water < 3.2f)
            Band(a, b, (ta, ta - Sand(a)), (tb, tb - Sand(b)), Color.Parse("#EAD8AE"), Color.Parse("#DCC18B"), Surface.Matte, 0.19f);

        // Each layer ends where the next begins. For the last one, the index past the end makes
        // Height return Bottom.
        for (var layer = 0; layer < _layers.Length; layer++)
        {
            var (a0, a1) = (Height(a, ha, layer), Height(a, ha, layer + 1));
            var (b0, b1) = (Height(b, hb, layer), Height(b, hb, layer + 1));
            // Earth under a street starts below its bed. With asphalt on ground at 0, the top is
            // 0.06 and earth starts at -1.19 or lower, which can use up the turf layer entirely.
            if (isPaved) (a0, b0) = (MathF.Min(a0, ta - StreetBed), MathF.Min(b0, tb - StreetBed));
            // A layer is skipped only if it has no thickness at both ends. If just one end has run
            // out, the Max below closes the band to a point there instead of turning it over.
            if (a0 <= a1 && b0 <= b1) continue;
            var color = layer == 0 ? GroundPaint.Shade(_turf, 1.06f) : _layers[layer].Color;
            var below = GroundPaint.Shade(layer == 0 ? _turf : color, 0.93f);
            Band(a, b, (MathF.Max(a0, a1), a1), (MathF.Max(b0, b1), b1), color, below, layer == 0 ? Surface.Matte : Surface.Soil,
                layer == 0 ? 0.18f : 0);
        }

        if (!isPaved && !isWet) AddLip(a, b, ha, hb);
    }

    /// <summary>
    /// Water fills the face from its level down to the ground. The pale line at the surface stands
    /// 0.05 out, in front of the water at 0.02, so the two do not share a plane.
    /// </summary>
    private void AddWater((Vector2, Vector2) a, (Vector2, Vector2) b, float ha, float hb)
    {
        var level = _ground.WaterLevel;
        Band(a, b, (level, ha), (level, hb), Color.Parse("#8FD6D4"), Color.Parse("#3F93A4"), Surface.Matte, 0.02f);
        Band(a, b, (level + 0.02f, level - 0.16f), (level + 0.02f, level - 0.16f), Color.Parse("#E4F7F2"), Color.Parse("#E4F7F2"), Surface.Matte, 0.05f);
    }

    private void AddStreet((Vector2, Vector2) a, (Vector2, Vector2) b, float ta, float tb, bool isAsphalt)
    {
        var thick = isAsphalt ? 0.55f : 0.4f;
        var (top, below) = isAsphalt
            ? (Color.Parse("#6A6870"), Color.Parse("#64626A"))
            : (Color.Parse("#EFE4D2"), Color.Parse("#E2D3BC"));
        Band(a, b, (ta, ta - thick), (tb, tb - thick), top, below, Surface.Matte);
        Band(a, b, (ta - thick, ta - StreetBed), (tb - thick, tb - StreetBed), Color.Parse("#D8C6A6"), Color.Parse("#CDB996"), Surface.Matte);
    }

    /// <summary>The turf hangs a little over the edge.</summary>
    private void AddLip((Vector2 Position, Vector2 Outward) a, (Vector2 Position, Vector2 Outward) b, float ha, float hb)
    {
        // The outer row stands 0.18 out, as far as the turf band in AddFace; change both together.
        // Its slanted normals round off the shading.
        _mesh.Surface = Surface.Matte;
        var color = GroundPaint.Shade(_turf, 1.08f);
        _mesh.Quad(Inner(a, ha), Inner(b, hb), Outer(b, hb), Outer(a, ha));

        int Inner((Vector2 Position, Vector2 Outward) at, float height) =>
            _mesh.Add(Place(at, -0.3f, height + 0.02f), Vector3.UnitY, color);

        int Outer((Vector2 Position, Vector2 Outward) at, float height) => _mesh.Add(Place(at, 0.18f, height - 0.12f),
            Vector3.Normalize(new Vector3(at.Outward.X, 0.4f, at.Outward.Y)), color);
    }

    private void AddStones()
    {
        // These are 150 tries, not 150 stones, since places near water are passed over. The
        // numbers depend only on the index, so the same outline and ground give the same stones.
        for (var i = 0; i < 150; i++)
        {
            // Random can return exactly 1, which would give an index one past the end; the
            // remainder brings it back to 0.
            var at = _line[(int)(Random(i, 0) * _line.Count) % _line.Count];
            if (_ground.Water(at.Position) < 3) continue;
            var size = 0.16f + 0.34f * Random(i, 1);
            var color = GroundPaint.Shade(_stones[(int)(Random(i, 2) * 3) % 3], 0.9f + 0.15f * Random(i, 3));
            // Centres lie between -2.2 and -8.6 in the plane of the cut, so about half of each
            // stone shows. The largest, 0.5 in size, still ends above Bottom.
            AddStone(Place(at, 0, -2.2f - 6.4f * Random(i, 4)), size, color);
        }
    }

    private void AddStone(Vector3 center, float size, Color color)
    {
        const int Sides = 7, Rings = 4;
        _mesh.Surface = Surface.Matte;
        Span<int> below = stackalloc int[Sides], ring = stackalloc int[Sides];
        for (var r = 0; r <= Rings; r++)
        {
            // Runs from -90 to 90 degrees in five rings; r = 1 gives -45. The first and last rings
            // shrink to a point, and GroundMesh drops the triangles without area there.
            var tilt = MathF.PI * (r / (float)Rings - 0.5f);
            for (var s = 0; s < Sides; s++)
            {
                var turn = MathF.Tau * s / Sides;
                var out1 = new Vector3(MathF.Cos(turn) * MathF.Cos(tilt), MathF.Sin(tilt), MathF.Sin(turn) * MathF.Cos(tilt));
                ring[s] = _mesh.Add(center + out1 * new Vector3(size, size * 0.7f, size), out1, GroundPaint.Shade(color, 0.9f + 0.1f * out1.Y));
            }

            if (r > 0)
                for (var s = 0; s < Sides; s++)
                    _mesh.Quad(below[s], below[(s + 1) % Sides], ring[(s + 1) % Sides], ring[s]);
            // Keeps this ring's indices as the lower edge of the next row of quads.
            ring.CopyTo(below);
        }
    }

    /// <summary>A wooden board, a little wider than the land, with a soft upper edge.</summary>
    private void AddBoard()
    {
        const float Wider = 1.1f, Top = Bottom + 0.02f, Soft = 0.25f, Under = Bottom - 1.5f;
        var wood = Color.Parse("#D9B589");
        var rim = _outline.Walk(1.5f, Wider);
        _mesh.Surface = Surface.Wood;
        for (var i = 0; i < rim.Count; i++)
        {
            var (a, b) = (rim[i], rim[(i + 1) % rim.Count]);
            // The top is only a strip, from 4 m inside the rim to its edge. The rim is 1.1 m
            // outside the land, so the strip runs 2.9 m in under it.
            _mesh.Quad(Up(a, -4), Up(b, -4), Up(b, -Soft), Up(a, -Soft));
            // The slope joins corners with upward normals to corners with sideways ones, so the
            // light blends across it and the edge looks soft.
            _mesh.Quad(Up(a, -Soft), Up(b, -Soft), Side(b, Top - Soft), Side(a, Top - Soft));
            _mesh.Quad(Side(a, Top - Soft), Side(b, Top - Soft), Side(b, Under), Side(a, Under));
        }

        int Up((Vector2, Vector2) at, float outwards) => _mesh.Add(Place(at, outwards, Top), Vector3.UnitY, wood);

        int Side((Vector2 Position, Vector2 Outward) at, float height) =>
            _mesh.Add(Place(at, 0, height), new Vector3(at.Outward.X, 0, at.Outward.Y), wood);
    }

    /// <summary>
    /// Heights are given for each end, and the colour blends from top to low. The outward normals
    /// decide which side is the front, so the order of the corners does not matter.
    /// </summary>
    private void Band((Vector2 Position, Vector2 Outward) a, (Vector2 Position, Vector2 Outward) b, (float Top, float Low) ha,
        (float Top, float Low) hb, Color top, Color low, Surface surface, float outwards = 0)
    {
        _mesh.Surface = surface;
        var (na, nb) = (new Vector3(a.Outward.X, 0, a.Outward.Y), new Vector3(b.Outward.X, 0, b.Outward.Y));
        _mesh.Quad(_mesh.Add(Place(a, outwards, ha.Top), na, top), _mesh.Add(Place(b, outwards, hb.Top), nb, top),
            _mesh.Add(Place(b, outwards, hb.Low), nb, low), _mesh.Add(Place(a, outwards, ha.Low), na, low));
    }

    /// <summary>
    /// The falling limits turn the step round: about 1.11 m of sand up to a water value of 0.4,
    /// thinning to 0.01 from 2.8 on.
    /// </summary>
    private float Sand((Vector2 Position, Vector2) at) => 1.1f * Floats.SmoothStep(2.8f, 0.4f, _ground.Water(at.Position)) + 0.01f;

    /// <summary>Where a layer begins. Deeper layers follow hills less and less.</summary>
    private static float Height((Vector2 Position, Vector2) at, float ground, int layer)
    {
        if (layer == 0) return ground;
        if (layer >= _layers.Length) return Bottom;
        // Noise from 0 to 1 becomes -1 to 1 times the layer's waver. Each layer reads its own
        // noise, so the borders do not move in parallel.
        var waver = (GroundNoise.At(at.Position * 0.16f, layer * 7) - 0.5f) * 2 * _layers[layer].Waver;
        // On ground 10 m high, layer 1 follows 7.8 m of the hill and layer 4 only 1.2 m, which
        // puts its top near -6.2.
        return ground * MathF.Max(0, 1 - 0.22f * layer) - _layers[layer].Depth - waver;
    }

    private static Vector3 Place((Vector2 Position, Vector2 Outward) at, float outwards, float height)
    {
        var place = at.Position + at.Outward * outwards;
        return new Vector3(place.X, height, place.Y);
    }

    /// <summary>
    /// Whole coordinates hit the corners of the noise grid, so values are not blended with their
    /// neighbours. Both 0 and 1 can occur.
    /// </summary>
    private static float Random(int stone, int what) => GroundNoise.At(new Vector2(stone * 3, what * 5), 77);
}
