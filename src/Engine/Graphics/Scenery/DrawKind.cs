namespace Korvex.Engine.Graphics;

/// <summary>
/// What equal things share. All things of a kind are drawn by one call, so the number of kinds decides what a picture
/// costs, not the number of things.
/// </summary>
public readonly record struct DrawKind(
    Mesh Mesh, int Part, Material Material, PropertyBlock? Block = null, int Layer = 0, bool CastsShadow = true);
