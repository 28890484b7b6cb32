using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>One piece on one level of detail, local to its fence.</summary>
internal readonly record struct FencePiece(EntityTransform Transform, int Level, int Mesh);

/// <summary>Lays out one kind of piece for one fence. It runs on a worker thread, so it writes only to its own list.</summary>
internal abstract class FencePieceJob(Entity fence, EntityWorld world)
{
    /// <summary>Shorter edges have no direction and are skipped.</summary>
    protected const float MinLength = 1e-4f;

    public Entity Fence { get; } = fence;

    public FenceInfo Info { get; } = world.Get<FenceInfo>(fence);

    public List<FencePiece> Pieces { get; } = [];

    protected List<FenceShapeCorners> Corners { get; } = world.Get<EntityBuffer<FenceShapeCorners>>(fence);

    protected List<FenceShapeEdges> Edges { get; } = world.Get<EntityBuffer<FenceShapeEdges>>(fence);

    public abstract void Execute();

    protected static Quaternion Yaw(float radians) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, radians);

    protected static Quaternion RandomYaw(ref FenceRandom random, float strength) => Yaw((random.NextFloat() * MathF.Tau - MathF.PI) * strength);

    protected static bool HasLength(Vector3 span) => span.Length() > MinLength;

    /// <summary>The horizontal vector from one corner to another.</summary>
    protected Vector3 Span(int from, int to) => (Corners[to].Position - Corners[from].Position) with { Y = 0 };

    protected Vector3 PositionOf(int corner) => Info.UseTerrainHeight ? Corners[corner].Position with { Y = 0 } : Corners[corner].Position;

    protected int LevelCount(in MeshIdContainer meshes) => Math.Min(Info.LodCount, meshes.MeshCount);

    protected void AddOnAllLevels(in MeshIdContainer meshes, Vector3 position, Quaternion rotation)
    {
        for (var level = 0; level < LevelCount(meshes); level++) Add(meshes, level, new EntityTransform(position, rotation));
    }

    protected void Add(in MeshIdContainer meshes, int level, in EntityTransform transform)
    {
        if (meshes[level] != MeshIdContainer.NoMesh) Pieces.Add(new FencePiece(transform, level, meshes[level]));
    }
}

/// <summary>Covers each edge with pieces that are scaled to meet, between optional caps.</summary>
internal sealed class CreateFillObjectsJob(Entity fence, EntityWorld world) : FencePieceJob(fence, world)
{
    private readonly FillObjectComponent _fill = world.Get<FillObjectComponent>(fence);

    public override void Execute()
    {
        if (_fill.ReferenceLength < MinLength) return;
        var cap = _fill.UseCapMeshes ? _fill.CapMeshSize : 0;
        foreach (var edge in Edges)
        {
            var span = Span(edge.StartCorner, edge.EndCorner);
            var length = span.Length() - 2 * cap;
            if (!HasLength(span) || length < MinLength) continue;
            var direction = span / span.Length();
            Fill(PositionOf(edge.StartCorner) + direction * cap, direction, length);
        }
    }

    private void Fill(Vector3 start, Vector3 direction, float length)
    {
        var count = _fill.Stretch ? 1 : Math.Max(1, (int)MathF.Round(length / _fill.ReferenceLength));
        var rotation = Rotations.Look(direction);
        var scale = new Vector3(1, 1, length / count / _fill.ReferenceLength);
        for (var level = 0; level < LevelCount(_fill.MeshIdContainer); level++)
        {
            if (_fill.MeshIdContainer[level] == MeshIdContainer.NoMesh) continue;
            for (var i = 0; i < count; i++)
                Add(_fill.MeshIdContainer, level, new EntityTransform(start + direction * (length * i / count), rotation, scale));
            if (!_fill.UseCapMeshes) continue;
            Add(_fill.CapStartMeshIds, level, new EntityTransform(start, rotation));
            Add(_fill.CapEndMeshIds, level, new EntityTransform(start + direction * length, rotation));
        }
    }
}

/// <summary>Puts a piece on each corner.</summary>
internal sealed class CreateCornerObjectsJob(Entity fence, EntityWorld world) : FencePieceJob(fence, world)
{
    private readonly CornerObjectComponent _corner = world.Get<CornerObjectComponent>(fence);

    public override void Execute()
    {
        var random = new FenceRandom(_corner.InitialRandomSeed);
        for (var i = 0; i < Corners.Count; i++)
        {
            if (BaseRotation(i) is not { } rotation) continue;
            if (_corner.RotationRandomness > 0) rotation *= RandomYaw(ref random, _corner.RotationRandomness);
            AddOnAllLevels(_corner.MeshIdContainer, PositionOf(i), rotation);
        }
    }

    /// <summary>Null when the rotation follows the edges and the corner has none.</summary>
    private Quaternion? BaseRotation(int corner)
    {
        if (_corner.RotationMode == FenceCornerObject.RotationMode.Static) return Yaw(_corner.RotationStaticDirection);
        var arriving = RotationOfEdge((corner + Corners.Count - 1) % Corners.Count);
        var leaving = RotationOfEdge(corner);
        if (arriving is null || leaving is null) return arriving ?? leaving;
        return Quaternion.Slerp(arriving.Value, leaving.Value, _corner.RotationSourceTargetInterpolationValue);
    }

    private Quaternion? RotationOfEdge(int start)
    {
        var span = Span(start, (start + 1) % Corners.Count);
        return Corners[start].IsHole || !HasLength(span) ? null : Rotations.Look(span);
    }
}

/// <summary>Spaces pieces along each edge, leaving out its ends.</summary>
internal sealed class CreateRepeatingObjectsJob(Entity fence, EntityWorld world) : FencePieceJob(fence, world)
{
    private readonly RepeatingObjectComponent _repeating = world.Get<RepeatingObjectComponent>(fence);

    public override void Execute()
    {
        if (_repeating.Distance < MinLength) return;
        var random = new FenceRandom(_repeating.InitialRandomSeed);
        foreach (var edge in Edges)
        {
            var span = Span(edge.StartCorner, edge.EndCorner);
            if (!HasLength(span)) continue;
            var count = (int)MathF.Round(span.Length() / _repeating.Distance);
            var isStatic = _repeating.RotationMode == FenceRepeatingObject.RotationMode.Static;
            var rotation = isStatic ? Yaw(_repeating.RotationStaticDirection) : Rotations.Look(span);
            for (var i = 1; i < count; i++)
            {
                // The random yaw is generated even at strength 0, so that changing it does not move the pieces.
                var yaw = RandomYaw(ref random, _repeating.RotationRandomness);
                var share = (i + (random.NextFloat() - 0.5f) * _repeating.DistanceVariation) / count;
                AddOnAllLevels(_repeating.MeshIdContainer, PositionOf(edge.StartCorner) + span * share, rotation * yaw);
            }
        }
    }
}
