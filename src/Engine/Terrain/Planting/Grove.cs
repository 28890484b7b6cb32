using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Plants copies of templates round its object wherever the land is free: away from streets, water and houses. The same
/// scene always grows the same grove.
/// </summary>
public sealed class Grove : Component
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

    /// <summary>0 plants evenly; higher values, up to 1, leave clearings.</summary>
    [Authored] private float _clumps;

    [Authored] private int _seed = 1;

    /// <summary>Grass and flowers by the thousand are drawn without an object for each; nobody can find or move them.</summary>
    [Authored] private bool _isCarpet;

    private readonly List<int> _carpet = [];

    protected override void OnStarted()
    {
        var land = Owner.GetComponentInParent<PlantedLand>();
        if (land is null || _plants.Count == 0)
        {
            EngineLog.Error("A grove needs plants, and planted land above it.", this);
            return;
        }

        var random = new Random(_seed);
        for (int made = 0, tries = 0; made < _count && tries < _count * TriesForEach; tries++)
        {
            var (turn, away) = (random.NextSingle() * MathF.Tau, MathF.Sqrt(random.NextSingle()));
            var plant = _plants[random.Next(_plants.Count)];
            var (scale, heading) = (float.Lerp(_smallest, _largest, random.NextSingle()), random.NextSingle() * 360);
            var at = Transform.Position + new Vector3(MathF.Cos(turn) * away * _reach.X, 0, MathF.Sin(turn) * away * _reach.Y);
            if (Noise.At(new Vector3(at.X * 0.11f, 9, at.Z * 0.11f)) < _clumps || !land.IsFree(at, _room, _streetDistance)) continue;
            made++;
            if (_isCarpet) AddToCarpet(plant, at, heading, scale);
            else
            {
                land.Occupy(at, _room);
                PlantedLand.Plant(plant, at, heading, scale, Owner);
            }
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var plant in _carpet) DrawnWorld.Current.Remove(plant);
    }

    private void AddToCarpet(SceneObject plant, Vector3 at, float heading, float scale)
    {
        if (plant.GetComponent<MeshRenderer>() is not { Mesh: { } mesh } look) return;
        var placement = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(float.DegreesToRadians(heading)) *
                        Matrix4x4.CreateTranslation(PlantedLand.OnGround(at));
        for (var part = 0; part < mesh.Parts.Length; part++)
            _carpet.Add(DrawnWorld.Current.Add(
                new DrawKind(mesh, part, look.MaterialOf(part), Layer: Owner.Layer, CastsShadow: false), placement));
    }
}
