using Korvex.Engine.Entities;

namespace Korvex.Vantor.System.Entities;

/// <summary>Marks an entity that is to become static scenery of a scene.</summary>
public readonly record struct ScheduledToFreeze(UInt128 SceneGUID);

/// <summary>Turns the drawn entities that are scheduled to freeze into static scenery. Templates keep their mark for their copies.</summary>
public sealed class FreezeSystem : EntitySystem
{
    private readonly List<Entity> _scheduled = [];

    public override int Order => SystemOrder.Late;

    // Includes entities without a mesh: if they kept the mark, every frame would scan thousands of them.
    protected override EntityQuery CreateQuery() => World.Query(typeof(ScheduledToFreeze));

    protected override void OnUpdate()
    {
        Query.CopyTo(_scheduled);
        foreach (var entity in _scheduled)
        {
            if (World.Has<RenderMesh>(entity)) World.Set(entity, new FrozenScenery(World.Get<ScheduledToFreeze>(entity).SceneGUID));
            World.Remove<ScheduledToFreeze>(entity);
        }
    }
}
