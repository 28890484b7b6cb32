using Korvex.Engine;

namespace Korvex.Quendel.Umbrel;

/// <summary>Marks a scene object, at most once. Not used by the game.</summary>
[SingleOnObject]
public sealed class UmbrelIdentifier : Component;
