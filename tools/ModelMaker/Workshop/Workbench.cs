using System.Numerics;
using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Workshop;

/// <summary>The state for building one model: its mesh, colours, season and random number generator.</summary>
public sealed class Workbench(string name, Season season = Season.Summer, HousePaint paint = default) : MeshBuilder
{
    private readonly List<MovingPart> _movingParts = [];

    public Season Season => season;

    /// <summary>May change while building, such as for each door of a terrace.</summary>
    public HousePaint Paint { get; set; } = paint;

    public SeededRandom Random { get; } = new(name);

    public IReadOnlyList<MovingPart> MovingParts => _movingParts;

    public Workbench AddMovingPart(string partName, Vector3 pivot)
    {
        var bench = new Workbench(name + partName, season, Paint);
        _movingParts.Add(new MovingPart(partName, pivot, bench));
        return bench;
    }

    /// <summary>Moves the finished model so that the origin is in the middle of its footprint, moving parts included.</summary>
    public void Centre()
    {
        var points = Vertices.Select(vertex => vertex.Position)
            .Concat(_movingParts.SelectMany(part => part.Bench.Vertices.Select(vertex => vertex.Position + part.Pivot))).ToArray();
        var centre = (points.Aggregate(Vector3.Min) + points.Aggregate(Vector3.Max)) / 2;
        Transform(Matrix4x4.CreateTranslation(-centre.X, 0, -centre.Z));
    }

    /// <summary>Buildings are modelled with their front towards -z, but the game wants +z to face the road.</summary>
    public void TurnToStreet() => Transform(Matrix4x4.CreateScale(-1, 1, -1));

    /// <summary>Moving parts have their own meshes, which <see cref="MeshBuilder.Place(Matrix4x4)"/> does not affect.</summary>
    public void TransformMovingParts(Matrix4x4 transform)
    {
        for (var i = 0; i < _movingParts.Count; i++)
        {
            _movingParts[i].Bench.TransformVertices(transform with { Translation = Vector3.Zero });
            _movingParts[i] = _movingParts[i] with { Pivot = Vector3.Transform(_movingParts[i].Pivot, transform) };
        }
    }

    private void Transform(Matrix4x4 transform)
    {
        TransformVertices(transform);
        TransformMovingParts(transform);
    }
}
