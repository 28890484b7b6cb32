using Korvex.Engine.Graphics;

namespace Korvex.Engine.Entities;

/// <summary>
/// The mesh and material of an entity. No camera draws layer 0, so it hides an entity while keeping its collider.
/// Bounds, when given, replace those of the mesh in culling.
/// </summary>
public readonly record struct RenderMesh(Mesh Mesh, int Part, Material Material, int Layer, bool CastsShadow = true, Bounds? Bounds = null);
