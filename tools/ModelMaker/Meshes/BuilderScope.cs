using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>What the builder goes back to at the end of a `using` block.</summary>
public readonly struct BuilderScope(MeshBuilder builder, Matrix4x4 placement, Surface surface, Vector2 details) : IDisposable
{
    public void Dispose() => builder.Restore(placement, surface, details);
}
