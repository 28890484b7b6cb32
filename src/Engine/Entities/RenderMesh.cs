using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>
/// What an entity looks like. On layer 0 it is drawn by no camera: that is how entities are hidden while they stay solid.
/// Bounds, when given, replace those of the mesh in culling.
/// </summary>
public readonly record struct RenderMesh(Mesh Mesh, int Part, Material Material, int Layer, bool CastsShadow = true, Bounds? Bounds = null);
