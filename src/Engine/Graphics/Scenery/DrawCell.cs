using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>The instances of one batch within one ground grid cell. Culling tests the cell before its instances.</summary>
internal sealed class DrawCell
{
    private DrawInstance[] _instances = new DrawInstance[4];
    private Bounds? _bounds;

    public int Count { get; private set; }

    public ReadOnlySpan<DrawInstance> Instances => _instances.AsSpan(0, Count);

    public Bounds Bounds
    {
        get
        {
            if (_bounds is { } known) return known;
            var all = _instances[0].Bounds;
            for (var i = 1; i < Count; i++) all = all.Union(_instances[i].Bounds);
            _bounds = all;
            return all;
        }
    }

    /// <returns>The instance's slot.</returns>
    public int Add(in DrawInstance instance)
    {
        GrowingArray.Reserve(ref _instances, Count + 1);
        Set(Count, instance);
        return Count++;
    }

    public void Set(int slot, in DrawInstance instance)
    {
        _instances[slot] = instance;
        _bounds = null;
    }

    /// <summary>Moves the last instance into the freed slot.</summary>
    /// <returns>The id of the moved instance, or -1.</returns>
    public int RemoveAt(int slot)
    {
        var last = --Count;
        Set(slot, _instances[last]);
        _instances[last] = default;
        return slot == last ? -1 : _instances[slot].Id;
    }
}

/// <summary>One object of the <see cref="DrawnWorld"/>. The bounds are in world space; no detail range means visible at any distance.</summary>
internal readonly record struct DrawInstance(int Id, Matrix4x4 Placement, Bounds Bounds, Vector4 Tint, DetailRange? Detail);
