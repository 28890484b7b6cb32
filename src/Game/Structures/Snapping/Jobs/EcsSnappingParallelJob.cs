using System.Runtime.InteropServices;
using Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs.Data;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs;

/// <summary>
/// Finds one collision-free placement for each line collection: a coarse pass over the centres of its lines, then a precise pass
/// along the chosen line and its neighbours. Work items only read the inputs and write their own result slot.
/// </summary>
public sealed class EcsSnappingParallelJob
{
    [ThreadStatic] private static List<PotentialSnapPosition>? _threadCandidates;

    /// <summary>Half the size of the structure being placed.</summary>
    public Vector3 StructureSize { get; set; }

    public List<Line> Lines { get; } = [];

    public List<Collider> Colliders { get; } = [];

    public List<Aabb> BoundingBoxes { get; } = [];

    public List<LineCollection> LineCollection { get; } = [];

    public float PreciseSnappingCheckDistance { get; set; }

    /// <summary>One slot per collection.</summary>
    public List<SnappingPosition> Results { get; } = [];

    /// <summary>The finger's world position.</summary>
    public Vector3 SnappingSourcePos { get; set; }

    public void Clear()
    {
        Lines.Clear();
        Colliders.Clear();
        BoundingBoxes.Clear();
        LineCollection.Clear();
        Results.Clear();
    }

    public void Execute(int lineCollectionIndex) =>
        CollectionsMarshal.AsSpan(Results)[lineCollectionIndex] = FindSnap(LineCollection[lineCollectionIndex]);

    private SnappingPosition FindSnap(in LineCollection collection)
    {
        var vague = RunPass(SnappingType.Vague, collection, collection.FromLineInclusive, collection.ToLineExclusive);
        if (!vague.IsValidSnap) return vague;

        var fromLine = Math.Max(vague.LineIndex - 1, collection.FromLineInclusive);
        var toLine = Math.Min(vague.LineIndex + 2, collection.ToLineExclusive);
        var precise = RunPass(SnappingType.Precise, collection, fromLine, toLine);
        return precise.IsValidSnap && precise.Weight <= vague.Weight ? precise : vague;
    }

    private SnappingPosition RunPass(SnappingType pass, in LineCollection collection, int fromLineInclusive, int toLineExclusive)
    {
        var candidates = _threadCandidates ??= [];
        candidates.Clear();
        for (var i = fromLineInclusive; i < toLineExclusive; i++)
        {
            if (pass == SnappingType.Vague) candidates.Add(CalculateSnappingPosition(Lines[i], 0.5f));
            else AddPreciseCandidates(Lines[i], candidates);
        }

        return FindSnapFromPositionList(CollectionsMarshal.AsSpan(candidates), collection);
    }

    /// <summary>The last candidate may lie up to one step beyond the line's end.</summary>
    private void AddPreciseCandidates(in Line line, List<PotentialSnapPosition> candidates)
    {
        var length = Vector3.Distance(line.From, line.To);
        if (length < Aabb.EPSILON) return;
        for (var distance = 0f; distance < length + PreciseSnappingCheckDistance; distance += PreciseSnappingCheckDistance)
            candidates.Add(CalculateSnappingPosition(line, distance / length));
    }

    private PotentialSnapPosition CalculateSnappingPosition(in Line line, float percentage)
    {
        var point = line.From + (line.To - line.From) * percentage;

        // At a road's end cap the interpolated normal is as short as 0.5, which would push the structure into the road.
        var normal = Vectors.Normalize(line.FromNormal + (line.ToNormal - line.FromNormal) * percentage);
        return new PotentialSnapPosition(point + normal * StructureSize.Z, line.Id, line.CollectionId, normal, point, percentage);
    }

    /// <summary>
    /// Depth-first search that enters the half with the lower-weighted middle candidate first. It stops at the first free
    /// candidate, which usually, but not always, has the lowest weight.
    /// </summary>
    private SnappingPosition FindSnapFromPositionList(ReadOnlySpan<PotentialSnapPosition> candidates, in LineCollection collection)
    {
        if (candidates.IsEmpty) return SnappingPosition.INVALID;
        if (candidates.Length == 1) return TryPlace(candidates[0], collection);

        var middle = candidates.Length / 2;
        var left = candidates[..middle];
        var right = candidates[middle..];
        var isLeftLighter = GetWeight(left[left.Length / 2], collection) < GetWeight(right[right.Length / 2], collection);
        var result = FindSnapFromPositionList(isLeftLighter ? left : right, collection);
        return result.IsValidSnap ? result : FindSnapFromPositionList(isLeftLighter ? right : left, collection);
    }

    private SnappingPosition TryPlace(in PotentialSnapPosition candidate, in LineCollection collection)
    {
        var rotation = candidate.Rotation;
        if (HasCollisions2D(candidate.Position, rotation)) return SnappingPosition.INVALID;
        return new SnappingPosition(
            candidate.Position, rotation, GetWeight(candidate, collection), candidate.LineIndex, candidate.CollectionId,
            candidate.LineIndex - collection.FromLineInclusive, candidate.LineSnapNormal, candidate.LineSnapPosition, candidate.LinePercentage);
    }

    private float GetWeight(in PotentialSnapPosition candidate, in LineCollection collection) =>
        Vector3.Distance(SnappingSourcePos, candidate.Position) / collection.WeightMultiplier;

    /// <summary>Tests the four sides and a diagonal, which catches a smaller structure wholly inside the footprint.</summary>
    private bool HasCollisions2D(Vector3 position, Quaternion rotation)
    {
        var plot = Quadrilateral.CreateRectangle(position, rotation, StructureSize.X * 2, StructureSize.Z * 2);
        return Intersects(plot.BottomLeft, plot.BottomRight) || Intersects(plot.BottomRight, plot.TopRight) ||
               Intersects(plot.TopRight, plot.TopLeft) || Intersects(plot.TopLeft, plot.BottomLeft) ||
               Intersects(plot.TopRight, plot.BottomLeft);
    }

    private bool Intersects(Vector3 from, Vector3 to)
    {
        foreach (ref readonly var box in CollectionsMarshal.AsSpan(BoundingBoxes))
        {
            if (box.Excludes(from, to)) continue;
            for (var i = box.FromColliderInclusive; i < box.ToColliderExclusive; i++)
                if (Colliders[i].LineSegmentIntersects2D(from, to)) return true;
        }

        return false;
    }
}
