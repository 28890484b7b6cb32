namespace Korvex.Engine.Physics;

/// <summary>The names of the layers on which objects lie; cameras and casts choose among them by masks.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Passed over by casts unless a mask asks for it.</summary>
    public const int IgnoreRaycast = 2;

    public const int Ui = 5;
    public const int Terrain = 8;
    public const int Scenery = 9;

    /// <summary>All layers but <see cref="IgnoreRaycast"/>.</summary>
    public const int DefaultCastMask = ~(1 << IgnoreRaycast);

    /// <summary>Those that the engine itself speaks of. The project may name more.</summary>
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
