namespace Korvex.ModelMaker.Workshop;

/// <summary>Selects leaf colours and snow cover.</summary>
public enum Season
{
    Summer,
    Autumn,
    Winter,
}
