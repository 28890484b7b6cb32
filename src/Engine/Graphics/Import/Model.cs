namespace Korvex.Engine.Graphics;

/// <summary>An imported 3D model, usable as an object template or as its first mesh.</summary>
public sealed class Model(SceneObject template, IReadOnlyList<Mesh> meshes) : EngineObject
{
    /// <summary>One object per node of the file; nodes with a mesh have a <see cref="MeshRenderer"/>.</summary>
    public SceneObject Template => template;

    public IReadOnlyList<Mesh> Meshes => meshes;
}
