namespace Korvex.Engine;

/// <summary>Distinguishes the three executables. It is a constant in each, never a setting.</summary>
public enum BuildFlavour
{
    Release,
    Development,
    Maker,
}
