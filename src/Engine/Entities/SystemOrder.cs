namespace Korvex.Engine.Entities;

/// <summary>The standard positions in the system update order. Use values in between to order dependent systems.</summary>
public static class SystemOrder
{
    /// <summary>Systems that create and destroy entities, such as fence pieces.</summary>
    public const int Generation = 0;

    public const int Changes = 100;

    /// <summary>Systems that depend on the terrain.</summary>
    public const int Terrain = 200;

    /// <summary>Colours and materials.</summary>
    public const int Appearance = 300;

    public const int Late = 400;

    /// <summary>Deferred commands.</summary>
    public const int End = 500;
}
