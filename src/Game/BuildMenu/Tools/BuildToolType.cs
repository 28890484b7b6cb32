namespace Korvex.Vantor.Core.BuildTools.Data;

/// <summary>The tool that handles touches on the world. At most one is active; without one a touch moves the camera.</summary>
public enum BuildToolType
{
    None = 0,
    RoadNetwork = 1,
    Structures = 2,
    Brushes = 3,
    Bulldozing = 4,

    /// <summary>Only in the scenario editor.</summary>
    SinglePropPlacement = 5,
}
