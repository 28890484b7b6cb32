using System.Numerics;

namespace Korvex.Engine;

/// <summary>Instantiates templates and clones other objects.</summary>
public static class Templates
{
    /// <summary>Creates a copy at the root of the active scene, with the template's transform, name and active flag.</summary>
    public static SceneObject Instantiate(SceneObject template) => Place(template, null);

    /// <summary>Creates a copy under a parent, with the template's local transform.</summary>
    public static SceneObject Instantiate(SceneObject template, SceneObject? parent) => Place(template, parent);

    /// <summary>Creates a copy at a world position and rotation, optionally under a parent.</summary>
    public static SceneObject Instantiate(SceneObject template, Vector3 position, Quaternion rotation, SceneObject? parent = null) =>
        Place(template, parent, (position, rotation));

    /// <summary>Copies the component's whole object and returns the copy of the component.</summary>
    public static T Instantiate<T>(T template, SceneObject? parent = null) where T : Component
    {
        if (EngineObject.IsMissing(template)) throw new ArgumentException("The template to instantiate is null or destroyed.", nameof(template));
        var copier = new Copier();
        Place(template.Owner, parent, copier: copier);
        return copier.CopyOf(template);
    }

    private static SceneObject Place(SceneObject template, SceneObject? parent, (Vector3 Position, Quaternion Rotation)? world = null,
        Copier? copier = null)
    {
        if (EngineObject.IsMissing(template)) throw new ArgumentException("The template to instantiate is null or destroyed.", nameof(template));
        var copy = (copier ?? new Copier()).Copy(template);
        if (world is var (position, rotation))
        {
            copy.Transform.LocalPosition = parent?.Transform.InversePoint(position) ?? position;
            copy.Transform.LocalRotation = parent is null
                ? rotation
                : Quaternion.Normalize(Quaternion.Inverse(parent.Transform.Rotation) * rotation);
        }

        if (parent is null) copy.MoveTo(Scenes.Active);
        else copy.SetParent(parent, keepWorldPlacement: false);
        return copy;
    }
}
