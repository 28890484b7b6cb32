namespace Korvex.Engine.Graphics;

/// <summary>One instanced draw call. <paramref name="First"/> and <paramref name="Count"/> are a range of its list's instances.</summary>
public readonly record struct DrawItem(Mesh Mesh, int Part, Material Material, PropertyBlock? Block, int First, int Count, bool IsMoving);
