using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>The decoded contents of a model file. All models created from it share its vertex arrays, which nobody modifies.</summary>
internal sealed record ModelFile(ModelNode Root, IReadOnlyList<Mesh> Meshes)
{
    /// <summary>Materials can be changed and belong to one host.</summary>
    public bool HasMaterials => Meshes.Any(static mesh => mesh.Materials.Count > 0);

    public Model Create(string name)
    {
        var meshes = Meshes.Select(static mesh => mesh.Share()).ToArray();
        var template = Create(Root, meshes);
        template.Name = name;
        return new Model(template, meshes) { Name = name };
    }

    private static SceneObject Create(ModelNode node, Mesh[] meshes)
    {
        var created = new SceneObject(node.Name, new Transform(), null);
        created.Transform.LocalPosition = node.Position;
        created.Transform.LocalRotation = node.Rotation;
        created.Transform.LocalScale = node.Scale;
        if (node.Mesh is { } mesh) created.AttachComponent(new MeshRenderer { Mesh = meshes[mesh] });
        foreach (var child in node.Children) Create(child, meshes).SetParent(created, keepWorldPlacement: false);
        return created;
    }
}

/// <param name="Name">The object's name.</param>
/// <param name="Position">Relative to the parent, like rotation and scale.</param>
/// <param name="Rotation">The rotation.</param>
/// <param name="Scale">The scale.</param>
/// <param name="Mesh">The index of its mesh; null if it has none.</param>
/// <param name="Children">The child nodes.</param>
internal sealed record ModelNode(string Name, Vector3 Position, Quaternion Rotation, Vector3 Scale, int? Mesh, IReadOnlyList<ModelNode> Children);
