using System.Numerics;

namespace Korvex.Engine.Testing;

/// <summary>
/// Uses the interface as a player does, in real frames: hits, locks, thresholds and the order of events are the player's. A
/// path is the end of an object's path and must fit exactly one visible object.
/// </summary>
public interface IUiDriver
{
    /// <summary>Presses and releases the middle of a control. Fails, naming the culprit, when something covers it.</summary>
    void Press(string path);

    void Hold(string path, float seconds);

    void Drag(string path, Vector2 byPixels, float seconds);

    /// <summary>Into whatever has the focus. A line break is the Enter key.</summary>
    void Type(string text);

    /// <summary>What a player reads there: no tags, empty when it is not visible.</summary>
    string TextOf(string path);

    /// <summary>Active, on shown canvases, not faded out, inside its masks and the window.</summary>
    bool IsVisible(string path);
}
