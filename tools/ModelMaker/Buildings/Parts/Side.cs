namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>
/// The sides of a building, as degrees of turn. The front looks along -z, towards the street; left and right are those of
/// somebody who stands before it.
/// </summary>
public enum Side
{
    Front = 0,
    Left = 90,
    Back = 180,
    Right = 270,
}
