namespace Korvex.Engine.Physics;

/// <summary>The built-in object layers. Cameras and casts filter them with masks.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Ignored by casts unless the mask includes it explicitly.</summary>
    public const int IgnoreRaycast = 2;

    public const int Ui = 5;
    public const int Terrain = 8;
    public const int Scenery = 9;

    /// <summary>All layers but <see cref="IgnoreRaycast"/>.</summary>
    public const int DefaultCastMask = ~(1 << IgnoreRaycast);

    /// <summary>The layers that the engine itself uses. The project may define more.</summary>
    internal static readonly IReadOnlyDictionary<string, int> BuiltIn = new Dictionary<string, int>
    {
        ["Default"] = Default,
        ["Ignore Raycast"] = IgnoreRaycast,
        ["UI"] = Ui,
        ["Terrain"] = Terrain,
        ["Scenery"] = Scenery,
    };

    /// <summary>The index of a layer, -1 for an unknown name.</summary>
    public static int IndexOf(string name) => EngineHost.Current.Services.Catalogue.Project.Layer(name);
}
