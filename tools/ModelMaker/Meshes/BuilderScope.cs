using System.Numerics;

namespace Korvex.ModelMaker.Meshes;

/// <summary>Restores the builder's state at the end of a `using` block.</summary>
public readonly struct BuilderScope(MeshBuilder builder, Matrix4x4 placement, Surface surface, Vector2 details) : IDisposable
{
    public void Dispose() => builder.Restore(placement, surface, details);
}
