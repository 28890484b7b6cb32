namespace Korvex.Vantor.Core.Cameras;

/// <summary>The movements of the building camera. Each has a speed of its own, with which it carries on after a gesture.</summary>
public enum CameraMovementType
{
    None = 0,
    Pan = 1,
    Rotate = 2,
    Zoom = 3,
    Tilt = 4,
}
