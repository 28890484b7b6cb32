namespace Korvex.Landscape;

/// <summary>How far from the middle of a street its parts reach, in metres, and how high they lie. It matches the road type
/// "Street", a centimetre lower, because the land continues such roads to its edge.</summary>
internal static class StreetSection
{
    public const float Asphalt = 3.15f;
    public const float Kerb = 3.5f;
    public const float Pavement = 5f;

    public const float AsphaltLift = 0.09f;
    public const float KerbLift = 0.31f;
    public const float PavementLift = 0.29f;
}
