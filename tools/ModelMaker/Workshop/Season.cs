namespace Korvex.ModelMaker.Workshop;

/// <summary>What leaves and roofs wear.</summary>
public enum Season
{
    Summer,
    Autumn,
    Winter,
}
