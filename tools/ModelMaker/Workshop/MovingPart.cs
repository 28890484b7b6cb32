using System.Numerics;

namespace Korvex.ModelMaker.Workshop;

/// <summary>A part that the game can animate. It is exported as a separate node with its origin at the pivot.</summary>
public sealed record MovingPart(string Name, Vector3 Pivot, Workbench Bench);
