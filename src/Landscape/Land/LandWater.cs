using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>A river, pond or harbour: its shoreline and the curves with which it deforms the terrain.</summary>
internal sealed class LandWater
{
    private const float BankHeight = 0.85f;

    // The maximum height of sand above the water, so that cliff tops stay green.
    private const float HighestBeach = 4f;

    private static readonly Curve _level = new(new CurveKey(0f, 0f));
    private static readonly Curve _walledBank = new(new(-12f, 0f), new(-4f, 1f));

    private readonly Curve _bed;
    private readonly Curve _bank;
    private readonly float _beach;
    private readonly bool _isOutside;
    private readonly LandArea _area;

    public LandWater(LandLine authored)
    {
        IsQuay = authored.IsQuay;
        Shore = IsQuay ? RoundedPolygon.Build(authored.Points, 1f) : LandShape.Line(authored, closed: true);

        _area = new LandArea(Shore);
        _beach = authored.Beach;
        _isOutside = authored.IsOutside;
        _bank = IsQuay ? _walledBank : new(new(-authored.Bank, 0f), new(0f, 1f));

        // The bed starts some distance past a quay's wall, or interpolation between grid vertices would pull the rim down.
        _bed = IsQuay
            ? new(new(0.9f, 0f), new(1.7f, -authored.Depth))
            : new(new(-2.4f, 0f), new(0.6f + authored.Depth, -authored.Depth));
    }

    public Spline Shore { get; }
    public bool IsQuay { get; }

    /// <summary>The height of the water surface, slightly below the bank that the shore's points define.</summary>
    public float Level => Shore[0].Y - BankHeight;

    /// <summary>Whether this water falls into the other where they meet.</summary>
    public bool FallsInto(LandWater other) => other.Level < Level - 0.5f;

    /// <summary>Levels the terrain near the shore.</summary>
    public GroundCurve Bank => new(Shore, _level, _bank, IsInverted: _isOutside);

    /// <summary>Digs the bed. Apply it after the banks of all waters, or a quay would fill in the sea next to it.</summary>
    public GroundCurve Bed => new(Shore, _bed, _bank, OnlyDigs: true, IsInverted: _isOutside);

    /// <summary>The depth of this water's bed below the bank, at a signed distance from the shore (negative inside).</summary>
    public float DepthAt(float toShore) => -_bed.Evaluate(-toShore) * _bank.Evaluate(-toShore);

    /// <summary>The signed distance to the shore, negative in the water.</summary>
    public float DistanceTo(Vector3 point) => _isOutside ? Shore.SignedDistance(point, out _) : _area.DistanceTo(point);

    /// <summary>Remaps a shore distance so that the whole beach falls within the first half metre.</summary>
    public float WithoutBeach(float toShore, Vector3 point)
    {
        if (_beach <= 0f || toShore <= 0f || point.Y > Level + HighestBeach) return toShore;

        var width = _beach * (0.6f + 0.8f * Noise.At(new Vector3(point.X * 0.09f, 2f, point.Z * 0.09f)));
        return toShore < width ? 0.5f * toShore / width : toShore - width + 0.5f;
    }
}
