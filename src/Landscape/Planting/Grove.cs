using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Scatters template instances around its object on free land, away from streets, water and houses. The result is deterministic.
/// </summary>
public sealed class Grove : Component
{
    private const int AttemptsPerPlant = 14;

    [Authored] private List<SceneObject> _plants = [];
    [Authored] private int _count = 10;

    /// <summary>The radii of the grove's ellipse.</summary>
    [Authored] private Vector2 _radii = new(10, 10);

    /// <summary>For planting in rows along the object's heading: the row spacing and the plant spacing. Zero scatters randomly.</summary>
    [Authored] private Vector2 _rows;

    /// <summary>The clearance radius of each plant.</summary>
    [Authored] private float _clearance = 2;

    [Authored] private float _minScale = 0.8f;
    [Authored] private float _maxScale = 1.15f;

    /// <summary>Additional clearance from streets.</summary>
    [Authored] private float _streetDistance;

    /// <summary>0 plants evenly; higher values, up to 1, leave clearings.</summary>
    [Authored] private float _clumps;

    /// <summary>The maximum terrain height for plants.</summary>
    [Authored] private float _maxHeight = 1000;

    [Authored] private int _seed = 1;

    /// <summary>
    /// Draws the plants as instances without scene objects, for grass and flowers in the thousands. They cannot be found or
    /// moved.
    /// </summary>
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
        var planted = 0;
        foreach (var at in _rows == Vector2.Zero ? Scatter(random) : PlaceInRows())
        {
            if (planted >= _count) break;
            var plant = _plants[random.Next(_plants.Count)];
            var (scale, heading) = (float.Lerp(_minScale, _maxScale, random.NextSingle()), random.NextSingle() * 360);
            if (Noise.At(new Vector3(at.X * 0.11f, 9, at.Z * 0.11f)) < _clumps || !land.IsFree(at, _clearance, _streetDistance)) continue;
            if (Ground.HeightAt(at) > _maxHeight) continue;
            planted++;
            if (_isCarpet) AddToCarpet(plant, at, heading, scale);
            else
            {
                land.Occupy(at, _clearance);
                PlantedLand.Plant(plant, at, heading, scale, Owner);
            }
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var plant in _carpet) DrawnWorld.Current.Remove(plant);
    }

    private IEnumerable<Vector3> Scatter(Random random)
    {
        for (var tries = _count * AttemptsPerPlant; tries > 0; tries--)
        {
            var (turn, away) = (random.NextSingle() * MathF.Tau, MathF.Sqrt(random.NextSingle()));
            yield return Transform.Position + new Vector3(MathF.Cos(turn) * away * _radii.X, 0, MathF.Sin(turn) * away * _radii.Y);
        }
    }

    private IEnumerable<Vector3> PlaceInRows()
    {
        for (var x = -_radii.X; x <= _radii.X; x += _rows.X)
            for (var z = -_radii.Y; z <= _radii.Y; z += _rows.Y)
                yield return Transform.Position + Vector3.Transform(new Vector3(x, 0, z), Transform.Rotation);
    }

    private void AddToCarpet(SceneObject plant, Vector3 at, float heading, float scale)
    {
        if (plant.GetComponent<MeshRenderer>() is not { Mesh: { } mesh } renderer) return;
        var placement = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(float.DegreesToRadians(heading)) *
                        Matrix4x4.CreateTranslation(PlantedLand.OnGround(at));
        for (var part = 0; part < mesh.Parts.Length; part++)
            _carpet.Add(DrawnWorld.Current.Add(
                new DrawKind(mesh, part, renderer.MaterialOf(part), Layer: Owner.Layer, CastsShadow: false), placement));
    }
}
