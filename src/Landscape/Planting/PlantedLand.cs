using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Places scenery on the land of this object's <see cref="LandModel"/>, or else of the one in the loaded scenes. Children's
/// heights are relative to the terrain or water surface. Descendant groves and rows query it for free space.
/// </summary>
public sealed class PlantedLand : Component
{
    private const float RimDistance = 2.2f;

    // Rise over run; steeper terrain is rock.
    private const float MaxSlope = 0.86f;

    /// <summary>The areas that groves leave free for the player's town.</summary>
    [Authored] private IClearedLand? _cleared;

    private readonly List<(Vector3 At, float Clearance)> _occupied = [];
    private readonly List<Spline> _clearings = [];
    private readonly List<(Spline Line, float Width)> _paths = [];

    internal LandShape Shape { get; private set; } = null!;

    /// <summary>Whether a plant of this radius fits: on open land and clear of other objects.</summary>
    public bool IsFree(Vector3 at, float clearance, float streetDistance = 0) =>
        Shape.ToEdge(at) < -RimDistance - clearance * 0.4f &&
        Shape.ToStreet(at) > StreetSection.Pavement + 0.4f + clearance * 0.5f + streetDistance &&
        Shape.ToSand(OnGround(at)) > RimDistance && Shape.ToSquare(at) > clearance * 0.6f && Shape.ToField(at) > clearance * 0.6f + 0.5f &&
        Shape.ToPeak(at) > 0 && ToPath(at) > clearance * 0.5f && IsOutsideClearings(at, clearance) && SlopeAt(at) < MaxSlope && IsClear(at, clearance);

    /// <summary>Whether a circle overlaps no occupied space.</summary>
    public bool IsClear(Vector3 at, float clearance)
    {
        foreach (var (other, taken) in _occupied)
            if (Vector3.DistanceSquared(other with { Y = 0 }, at with { Y = 0 }) < (clearance + taken) * (clearance + taken))
                return false;
        return true;
    }

    public void Occupy(Vector3 at, float clearance) => _occupied.Add((at, clearance));

    /// <summary>Evenly spaced points on the ground around the board, at a distance from its rim.</summary>
    public Vector3[] SampleRim(float inset, float spacing) => SampleLoop(Shape.Outline, inset, spacing);

    /// <summary>Whether a street, water or a peak is in the way of a fence along the rim.</summary>
    public bool IsRimBlocked(Vector3 at) => Shape.ToStreet(at) < StreetSection.Pavement + 0.8f || Shape.ToWater(at) < 1.2f || Shape.ToPeak(at) < 2;

    /// <summary>Instantiates a template on the ground, under a parent.</summary>
    public static SceneObject Plant(SceneObject template, Vector3 at, float heading, float scale, SceneObject under, float lift = 0)
    {
        var instance = Templates.Instantiate(template, OnGround(at, lift), Rotations.Euler(0, heading, 0), under);
        instance.Transform.LocalScale = template.Transform.LocalScale * scale;
        return instance;
    }

    public static Vector3 OnGround(Vector3 at, float lift = 0) => at with { Y = Ground.HeightAt(at) + lift };

    /// <summary>Evenly spaced points on the ground along a closed line, shifted to its right.</summary>
    internal static Vector3[] SampleLoop(Spline line, float offset, float spacing)
    {
        var points = new Vector3[Math.Max(3, (int)MathF.Round(line.Length / spacing))];
        for (var i = 0; i < points.Length; i++)
        {
            var fraction = i / (float)points.Length;
            points[i] = OnGround(line.PositionAt(fraction) + Vector3.Cross(Vector3.UnitY, line.TangentAt(fraction)) * offset);
        }

        return points;
    }

    // The terrain is already shaped, because LandModel comes before this component on the object.
    protected override void OnStarted()
    {
        if ((GetComponent<LandModel>() ?? Find.First<LandModel>())?.Shape is not { } shape)
        {
            EngineLog.Error("There is no land to plant.", this);
            return;
        }

        Shape = shape;
        foreach (var path in shape.Plan.Paths) _paths.Add((LandShape.Line(path, closed: false), path.Width));
        foreach (var clearing in _cleared?.Clearings ?? []) _clearings.Add(RoundedPolygon.Build(clearing, 0.5f));
        foreach (var child in Owner.Children)
        {
            var at = child.Transform.Position;
            var ground = Shape.ToWater(at) < 0 ? Shape.WaterLevelAt(at) : Ground.HeightAt(at);
            child.Transform.Position = at with { Y = at.Y + ground };
            foreach (var renderer in child.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
                Occupy(at, MathF.Max(renderer.Bounds.Size.X, renderer.Bounds.Size.Z) * 0.5f);
        }
    }

    private static float SlopeAt(Vector3 at)
    {
        var here = Ground.HeightAt(at);
        return new Vector2(Ground.HeightAt(at + Vector3.UnitX) - here, Ground.HeightAt(at + Vector3.UnitZ) - here).Length();
    }

    private bool IsOutsideClearings(Vector3 at, float clearance)
    {
        foreach (var clearing in _clearings)
            if (clearing.SignedDistance(at, out _) > -0.5f - clearance * 0.7f) return false;
        return true;
    }

    private float ToPath(Vector3 at)
    {
        var nearest = LandShape.Far;
        foreach (var (line, width) in _paths) nearest = MathF.Min(nearest, MathF.Abs(line.SignedDistance(at, out _)) - width / 2);
        return nearest;
    }
}
