using Korvex.Engine.Entities;

namespace Korvex.Engine.Graphics;

/// <summary>A shape made in a modelling program: as a template of objects, or as its first mesh.</summary>
public sealed class Model(SceneObject template, IReadOnlyList<Mesh> meshes) : EngineObject
{
    /// <summary>An object for each node of the file, those with a shape carry a <see cref="MeshRenderer"/>.</summary>
    public SceneObject Template => template;

    public IReadOnlyList<Mesh> Meshes => meshes;
}
