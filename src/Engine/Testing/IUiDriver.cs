using System.Numerics;

namespace Korvex.Engine.Testing;

/// <summary>
/// Drives the UI through simulated input over real frames, so hit tests, locks, thresholds and event order are the same as for a
/// player. A path is a suffix of an object's path and must match exactly one visible object.
/// </summary>
public interface IUiDriver
{
    /// <summary>Clicks the centre of a control. Throws, naming the covering object, if the control is covered.</summary>
    void Press(string path);

    void Drag(string path, Vector2 byPixels, float seconds);

    /// <summary>Types into the focused control. A line break presses Enter.</summary>
    void Type(string text);

    /// <summary>The displayed text without tags; empty if the object is not visible.</summary>
    string TextOf(string path);

    /// <summary>Active, on shown canvases, not faded out, inside its masks and the window.</summary>
    bool IsVisible(string path);
}
