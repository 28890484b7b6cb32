using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>The order of the systems that turn a tagged fence into drawn pieces within one frame.</summary>
public static class GenerateFenceSystemGroup
{
    public const int PrepareEdges = SystemOrder.Generation;
    public const int Jobs = PrepareEdges + 1;
    public const int Playback = Jobs + 1;
    public const int SetMeshes = Playback + 1;
}

/// <summary>Derives the edges of a tagged fence from its corners.</summary>
public sealed class PrepareFenceEdgesComponentSystem : EntitySystem
{
    public override int Order => GenerateFenceSystemGroup.PrepareEdges;

    protected override EntityQuery CreateQuery() =>
        World.Query(typeof(GenerateFenceTag), typeof(EntityBuffer<FenceShapeCorners>), typeof(EntityBuffer<FenceShapeEdges>));

    protected override void OnUpdate()
    {
        foreach (var fence in Query)
        {
            var corners = World.Get<EntityBuffer<FenceShapeCorners>>(fence);
            var edges = World.Get<EntityBuffer<FenceShapeEdges>>(fence);
            edges.Clear();
            if (corners.Count < 2) continue;
            for (var i = 0; i < corners.Count; i++)
            {
                if (!corners[i].IsHole) edges.Add(new FenceShapeEdges(i, (i + 1) % corners.Count));
            }
        }
    }
}

/// <summary>Destroys the old pieces and creates the new ones, before they get their meshes.</summary>
public sealed class PreSetMeshMaterialEntityCommandBufferSystem : CommandSystem
{
    public override int Order => GenerateFenceSystemGroup.Playback;
}
