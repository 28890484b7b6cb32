namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>How the snap points of terraced houses are generated.</summary>
public enum SnappingBehaviour
{
    Default = 0,
    Terrace = 1,
    TerraceCornerLeft = 2,
    TerraceCornerRight = 3,
    Custom = 4,
}
