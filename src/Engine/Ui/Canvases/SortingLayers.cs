namespace Korvex.Engine;

/// <summary>The layers that sort canvases, and the particles between them, lowest first.</summary>
public static class SortingLayers
{
    public const string Overlay = "Overlay";

    private static readonly string[] _names =
    [
        "UiLayer_0", "UiLayer_1", "UiLayer_2", "UiLayer_3", "UiLayer_4", "UiLayer_5", "UiLayer_6", "UiLayer_7", "UiLayer_8",
        "UiLayer_9", Overlay,
    ];

    public static IReadOnlyList<string> Names => _names;

    /// <summary>Its place from below; 0 for an unknown name.</summary>
    public static int IndexOf(string name) => Math.Max(0, Array.IndexOf(_names, name));
}
