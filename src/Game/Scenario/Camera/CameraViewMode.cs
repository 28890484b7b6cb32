namespace Korvex.Vantor.Core.Cameras.Data;

/// <summary>How the scenario is looked at.</summary>
public enum CameraViewMode
{
    /// <summary>The whole design from a fixed place.</summary>
    Diorama = 0,

    /// <summary>From the camera that the player moves.</summary>
    Build = 1,
}
