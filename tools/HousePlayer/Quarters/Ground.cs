using System.Numerics;

namespace Korvex.HousePlayer.Quarters;

/// <summary>
/// A quarter's share of the land, north (side 1) or south (-1) of the main street. Its coordinates are metres east of its middle
/// and metres away from the street's centre line.
/// </summary>
internal sealed class Ground(Land land, float west, float east, int side)
{
    /// <summary>Quarters may overlap by this much.</summary>
    private const float Tolerance = 4;

    public bool IsNorth => side > 0;

    public float HalfWidth => (east - west) / 2;

    public float Middle => (east + west) / 2;

    public float Depth { get; } = new[] { 0.3f, 0.5f, 0.7f }.Min(share => land.Depth(float.Lerp(west, east, share), side));

    public Vector2 At(float along, float away) => land.At(Middle + along, side * away);

    public Vector2 ToLocal(Vector2 position) => new(position.X - Middle, side * land.NorthOfStreet(position));

    /// <summary>The stroke that gives an <see cref="Arch"/>. It swings wider, because the game straightens what is drawn.</summary>
    public Vector2[] ArchStroke(float halfWidth, float rise, float exponent) => Arch(halfWidth, rise + 2.5f, exponent + 0.5f);

    /// <summary>From the street and back to it: half an ellipse for an exponent of 2, squarer for higher ones.</summary>
    public Vector2[] Arch(float halfWidth, float rise, float exponent) =>
    [
        .. Enumerable.Range(0, 41).Select(static i => MathF.SinCos(MathF.PI * i / 40)).Select(angle => At(
            -halfWidth * MathF.CopySign(MathF.Pow(MathF.Abs(angle.Cos), 2 / exponent), angle.Cos), rise * MathF.Pow(MathF.Abs(angle.Sin), 2 / exponent))),
    ];

    public Func<Vector2, bool> InsideArch(float halfWidth, float rise, float exponent) => position =>
        ToLocal(position) is { Y: > 0 } local && MathF.Pow(MathF.Abs(local.X) / halfWidth, exponent) + MathF.Pow(local.Y / rise, exponent) < 1;

    public bool Overlaps(Ground other) =>
        IsNorth == other.IsNorth && MathF.Abs(Middle - other.Middle) < HalfWidth + other.HalfWidth - Tolerance;

    public bool Contains(Vector2 position) => ToLocal(position) is { Y: > 0 } local && MathF.Abs(local.X) < HalfWidth;
}
