namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>How the points at which houses join to a row are made.</summary>
public enum SnappingBehaviour
{
    Default = 0,
    Terrace = 1,
    TerraceCornerLeft = 2,
    TerraceCornerRight = 3,
    Custom = 4,
}
