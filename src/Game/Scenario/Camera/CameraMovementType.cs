namespace Korvex.Vantor.Core.Cameras;

/// <summary>What the player's fingers did to the camera.</summary>
public enum CameraMovementType
{
    None = 0,
    Pan = 1,
    Rotate = 2,
    Zoom = 3,
    Tilt = 4,
}
