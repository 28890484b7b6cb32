using System.Numerics;

namespace Korvex.Engine;

/// <summary>Makes living copies of templates and other objects.</summary>
public static class Templates
{
    /// <summary>A copy at the root of the active scene, with the template's own placement, name and active flag.</summary>
    public static SceneObject Instantiate(SceneObject template) => Place(template, null);

    /// <summary>A copy under a parent, with the template's local placement.</summary>
    public static SceneObject Instantiate(SceneObject template, SceneObject? parent) => Place(template, parent);

    /// <summary>A copy at a place in the world, under a parent if there is one.</summary>
    public static SceneObject Instantiate(SceneObject template, Vector3 position, Quaternion rotation, SceneObject? parent = null) =>
        Place(template, parent, (position, rotation));

    /// <summary>Copies the component's whole object and returns the component's twin.</summary>
    public static T Instantiate<T>(T template, SceneObject? parent = null) where T : Component
    {
        if (EngineObject.IsMissing(template)) throw new ArgumentException("There is no template to make a copy of.", nameof(template));
        var copier = new Copier();
        Place(template.Owner, parent, copier: copier);
        return copier.TwinOf(template);
    }

    private static SceneObject Place(SceneObject template, SceneObject? parent, (Vector3 Position, Quaternion Rotation)? world = null,
        Copier? copier = null)
    {
        if (EngineObject.IsMissing(template)) throw new ArgumentException("There is no template to make a copy of.", nameof(template));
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
