namespace Korvex.Landscape;

/// <summary>How far from the middle of a street its parts reach, in metres, and how high they lie.</summary>
internal static class StreetSection
{
    public const float Asphalt = 3.5f;
    public const float Kerb = 3.9f;
    public const float Pavement = 5f;

    public const float AsphaltLift = 0.06f;
    public const float KerbLift = 0.34f;
    public const float PavementLift = 0.32f;
}
