namespace Korvex.Engine.Graphics;

/// <summary>
/// Marks an entity and its descendants as moving: what the player drags, or a live preview. The renderer draws moving objects
/// every frame and leaves them out of its caches. Remove the component when the object is put down.
/// </summary>
public readonly record struct Moving
{
    /// <summary>Sets or clears the mark on all renderers of a scene object and its descendants.</summary>
    public static void Mark(SceneObject root, bool isMoving)
    {
        foreach (var renderer in root.GetComponentsInChildren<Renderer>(includeInactive: true)) renderer.IsMoving = isMoving;
    }
}
