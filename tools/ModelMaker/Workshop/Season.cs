namespace Korvex.ModelMaker.Workshop;

/// <summary>Selects leaf colours.</summary>
public enum Season
{
    Summer,
    Autumn,
}
