namespace Korvex.Engine.Entities;

/// <summary>A hint that an entity belongs to the standing scenery of a scene. It may still move, change and vanish.</summary>
public readonly record struct FrozenScenery(UInt128 Scene);
