namespace Korvex.Engine.Entities;

/// <summary>Marks what is only there to be copied: no query, cast or camera finds it. Copies do not have the mark.</summary>
public readonly record struct Template;
