using System.Numerics;

namespace Korvex.Engine;

/// <summary>A river, pond or harbour of a piece of land: its shore, and how it shapes the ground.</summary>
internal sealed class LandWater
{
    private const float BankHeight = 0.85f;
    private const float Depth = 2.6f;

    private static readonly Curve _naturalBed = new(new(-2.4f, 0f), new(3.2f, -Depth));
    private static readonly Curve _naturalBank = new(new(-9f, 0f), new(0f, 1f));

    // The ground falls only behind the wall: in between two of its corners it would take the rim of the quay with it.
    private static readonly Curve _walledBed = new(new(0.9f, 0f), new(1.7f, -Depth));
    private static readonly Curve _walledBank = new(new(-12f, 0f), new(-4f, 1f));

    public LandWater(LandLine authored)
    {
        IsQuay = authored.IsQuay;
        Shore = IsQuay ? RoundedPolygon.Build(authored.Points, 1f) : LandShape.Line(authored, closed: true);
    }

    public Spline Shore { get; }
    public bool IsQuay { get; }

    /// <summary>The face of the water. The points of the shore say how high the bank is.</summary>
    public float Level => Shore[0].Y - BankHeight;

    public GroundCurve GroundCurve => IsQuay ? new(Shore, _walledBed, _walledBank) : new(Shore, _naturalBed, _naturalBank);

    /// <summary>How far the ground lies below the bank because of this water; distances are negative inside.</summary>
    public float DepthAt(float toShore)
    {
        var (bed, bank) = IsQuay ? (_walledBed, _walledBank) : (_naturalBed, _naturalBank);
        return -bed.Evaluate(-toShore) * bank.Evaluate(-toShore);
    }

    /// <summary>Negative inside.</summary>
    public float DistanceTo(Vector3 point) => -Shore.SignedDistance(point, out _);
}
