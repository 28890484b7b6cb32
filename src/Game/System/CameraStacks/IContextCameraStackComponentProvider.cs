namespace Korvex.Vantor.Global.CameraStack;

/// <summary>An object of a scene that lists the cameras which the areas stack.</summary>
public interface IContextCameraStackComponentProvider
{
    CameraStackInfo[] CameraStackComponents { get; }
}
