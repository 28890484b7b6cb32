namespace Korvex.Engine.Ui;

/// <summary>The layers that sort canvases and UI particles. The project settings list them from back to front.</summary>
public static class SortingLayers
{
    /// <summary>The topmost layer, for overlay canvases.</summary>
    public const string Overlay = "Overlay";

    /// <summary>The defaults, for a project that defines none.</summary>
    internal static readonly IReadOnlyList<string> BuiltIn = [.. Enumerable.Range(0, 10).Select(static i => $"UiLayer_{i}")];

    public static IReadOnlyList<string> Names => EngineHost.Current.Services.Catalogue.Project.SortingLayers;

    /// <summary>The layer's index from the back; 0 for an unknown name.</summary>
    public static int IndexOf(string name)
    {
        var names = Names;
        if (name == Overlay) return names.Count;
        for (var i = 0; i < names.Count; i++)
            if (names[i] == name) return i;
        return 0;
    }
}
