namespace Korvex.Vantor.Core.Roads.Data;

/// <summary>Where one road meets the mesh of its junction.</summary>
/// <param name="EntryIndex">The road's index in <see cref="Node.Segments"/>. Map roads get no anchor, so it may differ from the anchor's own.</param>
/// <param name="Offset">From the node's position.</param>
public readonly record struct NodeAnchor(int EntryIndex, Vector3 Offset);
