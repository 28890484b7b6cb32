using System.Numerics;
using Korvex.ModelMaker.Meshes;

namespace Korvex.ModelMaker.Workshop;

/// <summary>Where one model is made: its mesh, its paint, its season and its own dice.</summary>
public sealed class Workbench(string name, Season season = Season.Summer, HousePaint paint = default) : MeshBuilder
{
    private readonly List<MovingPart> _movingParts = [];

    public Season Season => season;

    public bool Snowy => season == Season.Winter;

    /// <summary>May change on the way: each door of a row has a colour of its own.</summary>
    public HousePaint Paint { get; set; } = paint;

    public Dice Dice { get; } = new(name);

    public IReadOnlyList<MovingPart> MovingParts => _movingParts;

    public Workbench AddMovingPart(string partName, Vector3 pivot)
    {
        var bench = new Workbench(name + partName, season, Paint);
        _movingParts.Add(new MovingPart(partName, pivot, bench));
        return bench;
    }
}
