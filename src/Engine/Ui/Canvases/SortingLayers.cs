namespace Korvex.Engine.Ui;

/// <summary>The layers that sort canvases, and the particles between them. The project names them, lowest first.</summary>
public static class SortingLayers
{
    /// <summary>Above all others: canvases that no camera shows.</summary>
    public const string Overlay = "Overlay";

    /// <summary>Of a project that names none.</summary>
    internal static readonly IReadOnlyList<string> BuiltIn = [.. Enumerable.Range(0, 10).Select(static i => $"UiLayer_{i}")];

    public static IReadOnlyList<string> Names => EngineHost.Current.Services.Catalogue.Project.SortingLayers;

    /// <summary>Its place from below; 0 for an unknown name.</summary>
    public static int IndexOf(string name)
    {
        var names = Names;
        if (name == Overlay) return names.Count;
        for (var i = 0; i < names.Count; i++)
            if (names[i] == name) return i;
        return 0;
    }
}
