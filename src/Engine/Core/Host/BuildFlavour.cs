namespace Korvex.Engine;

/// <summary>The one value in which the three programs differ; a constant of each, never a setting.</summary>
public enum BuildFlavour
{
    Release,
    Development,
    Maker,
}
