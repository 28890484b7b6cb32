namespace Korvex.Engine.Splines;

/// <summary>
/// A strip of even width that runs along a line: the asphalt of a road, its kerb, a painted stripe. Several of them
/// side by side, or one on top of the other, make a road's cross-section.
/// </summary>
/// <param name="Left">Where the band begins, in metres from the line; what lies left of it is negative.</param>
/// <param name="Right">Where it ends.</param>
/// <param name="Height">Metres above the ground.</param>
/// <param name="ULeft">The texture coordinate across the line at the band's left edge.</param>
/// <param name="URight">The same at its right edge.</param>
/// <param name="VPerMetre">How fast the texture coordinate along the line grows.</param>
/// <param name="Rise">How much higher the right edge is than the left. With no width this makes a wall, such as a kerb's face.</param>
public readonly record struct RibbonBand(
    float Left, float Right, float Height, float ULeft, float URight, float VPerMetre, float Rise = 0f);
