namespace Korvex.Engine.Entities;

/// <summary>Tags an entity that exists only to be copied: queries, casts and cameras ignore it. Copies do not inherit the tag.</summary>
public readonly record struct Template;
