namespace Korvex.Landscape;

/// <summary>
/// A street's cross-section: half widths and heights in metres. It matches the road type "Street", one centimetre lower, because
/// the land mesh continues such roads to its edge.
/// </summary>
internal static class StreetSection
{
    public const float Asphalt = 3.15f;
    public const float Kerb = 3.5f;
    public const float Pavement = 5f;

    public const float AsphaltLift = 0.09f;
    public const float KerbLift = 0.31f;
    public const float PavementLift = 0.29f;
}
