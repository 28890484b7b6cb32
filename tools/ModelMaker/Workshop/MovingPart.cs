using System.Numerics;

namespace Korvex.ModelMaker.Workshop;

/// <summary>A part that the game can turn or move; it becomes a node of its own, made round its pivot.</summary>
public sealed record MovingPart(string Name, Vector3 Pivot, Workbench Bench);
