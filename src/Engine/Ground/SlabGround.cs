using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// A slab of land with cut edges on a board, made from a plan when the scene wakes. What hangs under its object stands on
/// the land: a child's height counts from the ground, or from the water, at its place.
/// </summary>
public sealed class SlabGround : Component
{
    private const float RimDistance = 2.2f;

    [Authored] private GroundPlan _plan = new();
    private readonly List<(Vector2 At, float Room)> _occupied = [];
    private PlannedGround? _ground;

    public PlannedGround Ground => _ground ??= new PlannedGround(_plan);

    /// <summary>Whether something of a size can grow there: on open land, and clear of what stands already.</summary>
    public bool IsFree(Vector2 at, float room, float streetDistance = 0) =>
        Ground.Outline.Distance(at) < -RimDistance - room * 0.4f &&
        Ground.Street(at) > PlannedGround.Pavement + 0.4f + room * 0.5f + streetDistance &&
        Ground.Water(at) > RimDistance && Ground.Square(at) > room * 0.6f && Ground.Path(at) > room * 0.5f && IsClear(at, room);

    /// <summary>Whether nothing stands there yet.</summary>
    public bool IsClear(Vector2 at, float room)
    {
        foreach (var (other, taken) in _occupied)
            if (Vector2.DistanceSquared(other, at) < (room + taken) * (room + taken))
                return false;
        return true;
    }

    public void Occupy(Vector2 at, float room) => _occupied.Add((at, room));

    /// <summary>Sets a copy of a template on the land, below an object of it.</summary>
    public SceneObject Plant(SceneObject template, Vector2 at, float heading, float scale, SceneObject under, float lift = 0)
    {
        var made = Templates.Instantiate(template, Owner);
        made.Transform.LocalPosition = new Vector3(at.X, Ground.Height(at) + lift, at.Y);
        made.Transform.LocalRotation = Rotations.Euler(0, heading, 0);
        made.Transform.LocalScale = template.Transform.LocalScale * scale;
        made.SetParent(under);
        return made;
    }

    protected override void OnCreated()
    {
        foreach (var child in Owner.Children)
        {
            var at = child.Transform.LocalPosition;
            var place = new Vector2(at.X, at.Z);
            child.Transform.LocalPosition = at with { Y = at.Y + (Ground.Water(place) < 0 ? Ground.WaterLevel : Ground.Height(place)) };
            foreach (var renderer in child.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
                Occupy(place, RoomOf(renderer));
        }

        var paint = GroundPaint.Of(_plan.Season);
        Show(GroundSurfaces.Build(Ground));
        Show(CutEdge.Build(Ground, Ground.Outline, paint.Turf));
        if (_plan.Pools.Count > 0) Show(GroundSurfaces.BuildWater(Ground)).CastsShadow = false;
    }

    private static float RoomOf(MeshRenderer renderer)
    {
        var size = renderer.Bounds.Size;
        return MathF.Max(size.X, size.Z) * 0.5f;
    }

    private MeshRenderer Show(Mesh mesh)
    {
        var holder = new SceneObject(mesh.Name);
        holder.SetParent(Owner, keepWorldPlacement: false);
        holder.Layer = Owner.Layer;
        var renderer = holder.AddComponent<MeshRenderer>();
        renderer.Mesh = mesh;
        return renderer;
    }
}
