namespace Korvex.Engine.Entities;

/// <summary>The course of the entity step. Numbers between these order systems that depend on each other.</summary>
public static class SystemOrder
{
    /// <summary>Makes and removes entities, as fences do with their pieces.</summary>
    public const int Generation = 0;

    public const int Changes = 100;

    /// <summary>What hangs on the ground.</summary>
    public const int Terrain = 200;

    /// <summary>Colours and materials.</summary>
    public const int Appearance = 300;

    public const int Late = 400;

    /// <summary>Commands that were put off to the end of the step.</summary>
    public const int End = 500;
}
