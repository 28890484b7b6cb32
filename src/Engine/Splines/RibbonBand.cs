namespace Korvex.Engine.Splines;

/// <summary>
/// A constant-width strip along a spline, such as a road's asphalt, kerb or painted stripe. Several bands, adjacent or stacked,
/// form a road's cross-section.
/// </summary>
/// <param name="Left">The left edge's offset from the spline in metres; negative is to the left.</param>
/// <param name="Right">The right edge's offset.</param>
/// <param name="Height">Metres above the ground.</param>
/// <param name="ULeft">The U texture coordinate at the left edge.</param>
/// <param name="URight">The U texture coordinate at the right edge.</param>
/// <param name="VPerMetre">The increase of the V texture coordinate per metre along the spline.</param>
/// <param name="Rise">How much higher the right edge is than the left. With no width this makes a wall, such as a kerb's face.</param>
public readonly record struct RibbonBand(
    float Left, float Right, float Height, float ULeft, float URight, float VPerMetre, float Rise = 0f);
