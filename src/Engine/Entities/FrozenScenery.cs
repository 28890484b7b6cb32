namespace Korvex.Engine.Entities;

/// <summary>A hint that an entity belongs to a scene's static scenery. It may still be moved, changed or destroyed.</summary>
public readonly record struct FrozenScenery(UInt128 Scene);
