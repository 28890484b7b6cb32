/*
 * Copies the lines and colliders of all collections into flat lists, runs one work item per
 * collection and returns the valid placements by weight. A collection's index serves as its id,
 * its work item number and its result slot. Each placement is tested against the colliders of
 * every collection, so flattening must finish before the parallel run. The job and the result list
 * are reused, so calls on one instance must not overlap.
 */
using Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs;
using Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs.Data;

namespace Korvex.Vantor.Core.Structures.Snapping.ECS;

/// <summary>Flattens line collections into the snapping job, runs it and sorts its placements.</summary>
public sealed class EcsSnappingCalculator
{
    private readonly IEcsSnappingConfig _snappingGlobalConfig;
    private readonly List<SnappingPosition> _snappingResultPositions = [];
    private readonly EcsSnappingParallelJob _job = new();
    private readonly Action<int> _executeJob;

    public EcsSnappingCalculator(IEcsSnappingConfig snappingGlobalConfig)
    {
        _snappingGlobalConfig = snappingGlobalConfig;
        // Created once, so that a call does not allocate a new delegate.
        _executeJob = _job.Execute;
    }

    /// <summary>At most one placement per collection, lowest weight first. The list is reused by the next call.</summary>
    public IReadOnlyList<SnappingPosition> CalculateSnapping(
        Vector3 fingerWorldPosition, IReadOnlyList<SnappingLineCollection> collections, int totalLineCount, int totalColliderCount,
        Vector3 structureSize)
    {
        _job.Clear();
        _job.Lines.EnsureCapacity(totalLineCount);
        _job.Colliders.EnsureCapacity(totalColliderCount);
        for (var i = 0; i < collections.Count; i++) AddToJob(collections[i], i);
        // The job works with half sizes and doubles them again for the footprint.
        _job.StructureSize = structureSize / 2;
        // The precise pass advances by this distance, so a step of 0 would never reach the line's
        // end.
        _job.PreciseSnappingCheckDistance = Math.Max(1, _snappingGlobalConfig.PreciseSnappingCheckDistance);
        _job.SnappingSourcePos = fingerWorldPosition;

        ParallelLoop.Run(collections.Count, _executeJob);

        _snappingResultPositions.Clear();
        // Invalid slots have weight -1 and would sort to the front if they were kept.
        foreach (var result in _job.Results)
            if (result.IsValidSnap) _snappingResultPositions.Add(result);
        _snappingResultPositions.Sort(static (a, b) => a.Weight.CompareTo(b.Weight));
        return _snappingResultPositions;
    }

    private void AddToJob(SnappingLineCollection collection, int id)
    {
        var firstLine = _job.Lines.Count;
        for (var i = 0; i < collection.Lines.Count; i++)
        {
            var (from, to, fromNormal, toNormal) = collection.Lines[i];
            // The count before adding is the line's index across all collections, which the job
            // uses to find neighbouring lines.
            _job.Lines.Add(new Line(from, to, fromNormal, toNormal, _job.Lines.Count, id));
        }

        var colliders = _job.Colliders;
        var firstCollider = colliders.Count;
        for (var i = 0; i < collection.Colliders.Count; i++) colliders.Add(new Collider(collection.Colliders[i].From, collection.Colliders[i].To));

        var firstBox = _job.BoundingBoxes.Count;
        var perBox = Math.Max(1, _snappingGlobalConfig.ColliderPerBoundingBox);
        // Boxes never span two collections, and the last may be smaller: colliders 3 to 12 with 4
        // per box give 3-6, 7-10 and 11-12.
        for (var first = firstCollider; first < colliders.Count; first += perBox)
            _job.BoundingBoxes.Add(new Aabb(first, Math.Min(colliders.Count, first + perBox), colliders));

        _job.LineCollection.Add(
            new LineCollection(id, firstLine, _job.Lines.Count, firstBox, _job.BoundingBoxes.Count, collection.WeightMultiplier));
        // Reserves the slot that Execute overwrites by index, as the list must not grow during the
        // parallel run.
        _job.Results.Add(SnappingPosition.INVALID);
    }
}
