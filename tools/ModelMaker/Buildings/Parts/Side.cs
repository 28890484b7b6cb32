namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>
/// The sides of a building, as yaw in degrees. The front faces -z while modelling; left and right are as seen from the street.
/// </summary>
public enum Side
{
    Front = 0,
    Left = 90,
    Back = 180,
    Right = 270,
}
