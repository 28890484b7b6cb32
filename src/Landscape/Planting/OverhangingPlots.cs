using System.Numerics;
using Korvex.Engine;

namespace Korvex.Landscape;

/// <summary>The plots that reach over the edge of the building site. <see cref="PegsAndString"/> leaves gaps for them.</summary>
public sealed class OverhangingPlots
{
    private static readonly HostValue<OverhangingPlots> _current = new(static () => new OverhangingPlots());

    private readonly Dictionary<object, Plot> _plots = [];

    public static OverhangingPlots Current => _current.Value;

    /// <summary>Increases with every change.</summary>
    public int Version { get; private set; }

    /// <param name="owner">Identifies the plot.</param>
    /// <param name="size">Including the space between the plot and the pegs beside it.</param>
    public void Add(object owner, Vector3 centre, Quaternion rotation, Vector3 size)
    {
        _plots[owner] = new Plot(centre, Quaternion.Inverse(rotation), size / 2f);
        Version++;
    }

    public void Remove(object owner)
    {
        if (_plots.Remove(owner)) Version++;
    }

    public void Clear()
    {
        _plots.Clear();
        Version++;
    }

    internal bool Covers(Vector3 point)
    {
        foreach (var plot in _plots.Values)
        {
            var at = Vector3.Abs(Vector3.Transform(point - plot.Centre, plot.ToPlot)) - plot.Half;
            if (at.X < 0f && at.Z < 0f) return true;
        }

        return false;
    }

    private readonly record struct Plot(Vector3 Centre, Quaternion ToPlot, Vector3 Half);
}
