/*
 * Turns each tagged fence into piece entities in stages. An update sets the fence's detail group
 * at once, queues the removal of old pieces and of the tag, and builds one job for each kind of
 * piece the fence has. The jobs run in parallel and only fill their piece lists; entities are
 * created later, when the playback system runs the queued commands. SetMeshMaterialComponentSystem
 * then replaces the AddMeshMaterial of each new piece with a RenderMesh. Assets are held by id, so
 * an edited asset can be found and applied to its fences again.
 */
using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>Replaces the pieces of every tagged fence, and keeps the fence assets by id. Creating it creates the other fence systems.</summary>
public sealed class GenerateFenceJobSystem : EntitySystem
{
    private readonly IdRegistry<FenceAsset> _assetsList = new();
    private readonly List<Entity> _fences = [];
    private CommandSystem _preSetMeshMaterialECBSystem = null!;
    private CommandSystem _endSimECBSystem = null!;

    public override int Order => GenerateFenceSystemGroup.Jobs;

    /// <summary>Destroys the generated children of a fence. Other children, such as a gate from its template, stay.</summary>
    public static void DestroyPieces(EntityWorld world, Entity fence)
    {
        if (!world.Has<Children>(fence)) return;
        // The array is a snapshot, because destroying a piece can change the child list being
        // read.
        foreach (var piece in world.Get<Children>(fence).Entities.Where(world.Has<FenceLodChild>).ToArray()) world.Destroy(piece);
    }

    public int GetAssetIndex(FenceAsset asset) => _assetsList.IdOf(asset);

    /// <summary>Applies an edited asset to its fences again; they are regenerated in the next update.</summary>
    public void UpdateAsset(int assetId)
    {
        if (!_assetsList.Contains(assetId)) return;
        var fences = new List<Entity>();
        World.Query(typeof(FenceInfo)).CopyTo(fences);
        // Walks a copy, so that changes UpdateEntity makes to a fence can't disturb the query.
        foreach (var fence in fences)
        {
            if (World.Get<FenceInfo>(fence).AssetId == assetId) _assetsList[assetId].UpdateEntity(World, fence);
        }
    }

    protected override EntityQuery CreateQuery() => World.Query(
        typeof(GenerateFenceTag), typeof(FenceInfo), typeof(EntityBuffer<FenceShapeCorners>), typeof(EntityBuffer<FenceShapeEdges>));

    protected override void OnCreated()
    {
        World.System<PrepareFenceEdgesComponentSystem>();
        World.System<SetMeshMaterialComponentSystem>();
        _preSetMeshMaterialECBSystem = World.System<PreSetMeshMaterialEntityCommandBufferSystem>();
        _endSimECBSystem = World.System<CommandSystem>();
    }

    protected override void OnUpdate()
    {
        var jobs = new List<FencePieceJob>();
        Query.CopyTo(_fences);
        foreach (var fence in _fences)
        {
            SetupLodGroupJob.Execute(World, fence);
            _preSetMeshMaterialECBSystem.Add(new CleanupChildrenJob(fence).Execute);
            // Until this runs the fence still matches the query; a tag left in place would rebuild
            // it in every update.
            _endSimECBSystem.Add(new RemoveGeneratorTagJob(fence).Execute);
            if (World.Has<FillObjectComponent>(fence)) jobs.Add(new CreateFillObjectsJob(fence, World));
            if (World.Has<CornerObjectComponent>(fence)) jobs.Add(new CreateCornerObjectsJob(fence, World));
            if (World.Has<RepeatingObjectComponent>(fence)) jobs.Add(new CreateRepeatingObjectsJob(fence, World));
        }

        Parallel.ForEach(jobs, static job => job.Execute());
        // ForEach returns only when all jobs are done, so the piece lists are complete here.
        // Creation is queued after every cleanup, since new pieces also carry FenceLodChild and a
        // later cleanup would destroy them.
        foreach (var job in jobs) _preSetMeshMaterialECBSystem.Add(world => CreatePieces(world, job));
    }

    private static void CreatePieces(EntityWorld world, FencePieceJob job)
    {
        foreach (var piece in job.Pieces)
        {
            var entity = world.Create();
            world.Set(entity, piece.Transform);
            world.Set(entity, new ChildOf(job.Fence));
            // One bit for each level: a piece of level 2 gets the mask 4.
            world.Set(entity, new EntityDetail(job.Fence, 1 << piece.Level));
            world.Set(entity, new AddMeshMaterial(piece.Mesh, job.Info.MaterialId, job.Info.Layer, job.Info.HeightRange));
            world.Set(entity, new FenceLodChild(job.Fence));
        }
    }
}

/// <summary>Gives a fence its switch distances and the point from which they are measured.</summary>
internal static class SetupLodGroupJob
{
    public static void Execute(EntityWorld world, Entity fence)
    {
        var corners = world.Get<EntityBuffer<FenceShapeCorners>>(fence);
        if (corners.Count == 0) return;
        // Starts at the first corner, because empty bounds would pull the origin into the union.
        var bounds = new Bounds(corners[0].Position, corners[0].Position);
        foreach (var corner in corners) bounds = bounds.Union(new Bounds(corner.Position, corner.Position));

        var info = world.Get<FenceInfo>(fence);
        var distances = new float[DetailLevels.MaxLevels];
        info.LodDistances1.CopyTo(distances);
        // The second set fills the distances from index 4 on, behind the first.
        info.LodDistances2.CopyTo(distances, 4);
        // Height comes from the range, not the corners: a range of 0 to 4 gives 2.
        var center = bounds.Center with { Y = (info.HeightRange.X + info.HeightRange.Y) / 2 };
        world.Set(fence, new EntityDetailGroup(new DetailLevels(distances), center));
    }
}

/// <summary>Destroys the pieces of a fence's previous generation.</summary>
internal sealed class CleanupChildrenJob(Entity fence)
{
    public void Execute(EntityWorld world) => GenerateFenceJobSystem.DestroyPieces(world, fence);
}

/// <summary>Removes a fence's <see cref="GenerateFenceTag"/>.</summary>
internal sealed class RemoveGeneratorTagJob(Entity fence)
{
    public void Execute(EntityWorld world) => world.Remove<GenerateFenceTag>(fence);
}
