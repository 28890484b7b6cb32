namespace Korvex.Engine.Graphics;

/// <summary>
/// One draw call: a part of a mesh, with a material, as often as it has matrices. The matrices stand in the list that
/// holds the item.
/// </summary>
public readonly record struct DrawItem(Mesh Mesh, int Part, Material Material, PropertyBlock? Block, int First, int Count);
