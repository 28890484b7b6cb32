using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Plants copies of templates round its object wherever the land is free: away from streets, water and houses. The same
/// plan always grows the same grove.
/// </summary>
public sealed class GroundGrove : Component
{
    private const int TriesForEach = 14;

    [Authored] private List<SceneObject> _plants = [];
    [Authored] private int _count = 10;

    /// <summary>Half the width and depth of the grove, an ellipse.</summary>
    [Authored] private Vector2 _reach = new(10, 10);

    /// <summary>The room that each plant needs, as a radius.</summary>
    [Authored] private float _room = 2;

    [Authored] private float _smallest = 0.8f;
    [Authored] private float _largest = 1.15f;

    /// <summary>Further from the streets than the room alone would ask for.</summary>
    [Authored] private float _streetDistance;

    /// <summary>0 plants evenly, higher values only where the land's own pattern is dense.</summary>
    [Authored] private float _clumps;

    [Authored] private int _seed = 1;

    /// <summary>Grass and flowers by the thousand are drawn without an object for each; nobody can find or move them.</summary>
    [Authored] private bool _isCarpet;

    private readonly List<int> _carpet = [];

    protected override void OnDestroyed()
    {
        foreach (var plant in _carpet) DrawnWorld.Current.Remove(plant);
    }

    protected override void OnCreated()
    {
        var land = Owner.GetComponentInParent<SlabGround>();
        if (land is null || _plants.Count == 0)
        {
            EngineLog.Error("A grove needs plants, and land above it.", this);
            return;
        }

        var random = new Random(_seed);
        var center = Transform.LocalPosition;
        for (int made = 0, tries = 0; made < _count && tries < _count * TriesForEach; tries++)
        {
            var (turn, out1) = (random.NextSingle() * MathF.Tau, MathF.Sqrt(random.NextSingle()));
            var plant = _plants[random.Next(_plants.Count)];
            var scale = float.Lerp(_smallest, _largest, random.NextSingle());
            var at = new Vector2(center.X + MathF.Cos(turn) * out1 * _reach.X, center.Z + MathF.Sin(turn) * out1 * _reach.Y);
            if (GroundNoise.At(at * 0.11f, 9) < _clumps || !land.IsFree(at, _room, _streetDistance)) continue;
            var heading = random.NextSingle() * 360;
            if (_isCarpet) AddToCarpet(land, plant, at, heading, scale);
            else
            {
                land.Occupy(at, _room);
                land.Plant(plant, at, heading, scale, Owner);
            }

            made++;
        }
    }

    private void AddToCarpet(SlabGround land, SceneObject plant, Vector2 at, float heading, float scale)
    {
        if (plant.GetComponent<MeshRenderer>() is not { Mesh: { } mesh } look) return;
        var placement = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(float.DegreesToRadians(heading)) *
                        Matrix4x4.CreateTranslation(at.X, land.Ground.Height(at), at.Y) * land.Transform.ToWorld;
        for (var part = 0; part < mesh.Parts.Length; part++)
            _carpet.Add(DrawnWorld.Current.Add(new DrawKind(mesh, part, look.Material ?? Material.Standard, Layer: Owner.Layer, CastsShadow: false), placement));
    }
}
