namespace Korvex.Vantor.Core.Structures.Snapping.ECS;

/// <summary>
/// One source of snapping, such as a structure or one side of a road: snap lines, and collider segments that must not be crossed.
/// </summary>
public sealed class SnappingLineCollection
{
    private readonly List<(Vector3 From, Vector3 To, Vector3 FromNormal, Vector3 ToNormal)> _lines = [];
    private readonly List<(Vector3 From, Vector3 To)> _colliders = [];

    public IReadOnlyList<(Vector3 From, Vector3 To, Vector3 FromNormal, Vector3 ToNormal)> Lines => _lines;

    public IReadOnlyList<(Vector3 From, Vector3 To)> Colliders => _colliders;

    /// <summary>Divides the distance of this collection's placements to the finger.</summary>
    public float WeightMultiplier { get; set; }

    public void Init(float weightMultiplier) => WeightMultiplier = weightMultiplier;

    public void Clear()
    {
        _lines.Clear();
        _colliders.Clear();
    }

    /// <summary>The normals point to the side on which structures stand.</summary>
    public void AddSnap(Vector3 from, Vector3 to, Vector3 fromNormal, Vector3 toNormal) => _lines.Add((from, to, fromNormal, toNormal));

    public void AddCollider(Vector3 from, Vector3 to) => _colliders.Add((from, to));
}
