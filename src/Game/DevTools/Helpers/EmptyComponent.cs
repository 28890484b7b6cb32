namespace Korvex.Prototype.Helpers;

/// <summary>Marks an object in a prototype scene; it has no behaviour. Not used by the game.</summary>
public sealed class EmptyComponent : Component;
