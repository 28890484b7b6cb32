using Korvex.Vantor.Core.Brushing.NatureBrush.Data;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Adapters;

/// <summary>Marks the read side of the view. Its queries are declared by <see cref="INatureBrushViewAdapter"/>.</summary>
public interface IReadableNatureBrushViewAdapter;

/// <summary>Creates and removes the instances that show nature props.</summary>
public interface IWritableNatureBrushViewAdapter
{
    void CreateNaturePropWithCollider(SceneObject template, float colliderRadius, float height, NaturePropData data);

    /// <summary>Ignores an id without an instance.</summary>
    void DestroyNatureProp(NaturePropId id);

    void MarkNaturePropInvalid(NaturePropId id);

    void UnmarkNaturePropInvalid(NaturePropId id);
}

/// <summary>Shows nature props and finds them by their colliders. All queries return the same reused list.</summary>
public interface INatureBrushViewAdapter : IReadableNatureBrushViewAdapter, IWritableNatureBrushViewAdapter, IDisposable
{
    /// <summary>Finds the prop that is seen along the line, or else the first whose collider it meets in front of what is seen.</summary>
    bool TryFindNatureProp(Vector3 from, Vector3 to, out NaturePropId id);

    /// <summary>
    /// True if the line meets the model of a prop before that of a structure, or meets neither and passes close to a prop.
    /// </summary>
    bool IsNaturePropSeen(Vector3 from, Vector3 to);

    /// <summary>The props touched by a sphere swept between the two points.</summary>
    List<NaturePropId> TryFindNatureProps(Vector3 from, Vector3 to, float radius);

    List<NaturePropId> TryFindNaturePropsAround(Vector3 position, float radius);

    List<NaturePropId> TryFindNaturePropsAround(Vector3 position, Vector3 size, Quaternion rotation);
}
