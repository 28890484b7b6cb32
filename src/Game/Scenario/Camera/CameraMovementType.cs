namespace Korvex.Vantor.Core.Cameras;

/// <summary>The kind of camera movement that the player made.</summary>
public enum CameraMovementType
{
    None = 0,
    Pan = 1,
    Rotate = 2,
    Zoom = 3,
    Tilt = 4,
}
