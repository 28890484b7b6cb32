namespace Korvex.Engine.Graphics;

/// <summary>What instances must share to be drawn by one instanced draw call.</summary>
public readonly record struct DrawKind(
    Mesh Mesh, int Part, Material Material, PropertyBlock? Block = null, int Layer = 0, bool CastsShadow = true, Bounds? Bounds = null)
{
    /// <summary>Changes when the mesh, the material or the block is modified in place.</summary>
    internal int Stamp => HashCode.Combine(Mesh.Version, Mesh.IsDestroyed, Mesh.Bounds, Material.Stamp, Block?.Stamp);
}
