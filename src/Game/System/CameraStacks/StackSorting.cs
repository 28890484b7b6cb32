namespace Korvex.Vantor.Global.CameraStack;

/// <summary>A camera's position in its stack. Every stack starts with one base camera.</summary>
public enum StackSorting
{
    Base = 0,
    Overlay1 = 1,
    Overlay2 = 2,
    Overlay3 = 3,
    Overlay4 = 4,
}
