using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Builds and draws a piece of land on its board, from an authored plan and the terrain tiles under it. Its object must be at the
/// origin.
/// </summary>
public sealed class LandModel : Component
{
    [Authored] private LandPlan _plan = new();
    [Authored] private LandPalette _palette = new();
    private Mesh? _mesh;

    public LandPlan Plan => _plan;

    /// <summary>Null until the land is built, and without ground.</summary>
    internal LandShape? Shape { get; private set; }

    /// <summary>The board's corner that is nearest to a viewer, as points of its upper and lower edge. Empty until the land is built.</summary>
    public Vector3[] FindNearestCorner(Vector3 eye)
    {
        if (Shape is not { } shape || _mesh is not { } mesh) return [];
        var nearest = NearestTo(eye);
        return
        [
            .. Enumerable.Range(0, shape.Outline.Count).Select(i => shape.Outline[i]).Where(point => NearestTo(point) == nearest)
                .SelectMany(point => new[] { point with { Y = _plan.Level }, point with { Y = mesh.Bounds.Min.Y } }),
        ];

        Vector3 NearestTo(Vector3 place) => _plan.Outline.MinBy(corner => Vector3.DistanceSquared(corner, place));
    }

    /// <summary>Samples ground positions, at most the spacing apart, along the part of a street that belongs to the stored map.</summary>
    public Vector3[] SampleStreet(int index, float spacing)
    {
        var shape = Shape ?? throw new InvalidOperationException("The land is not built yet.");
        var street = shape.Streets[index];
        var (from, to) = shape.SpanOf(street, LandPlan.StreetStub);
        var gaps = (int)MathF.Ceiling((to - from) / spacing);
        return [.. Enumerable.Range(0, gaps + 1).Select(i => PlantedLand.OnGround(street.PositionAt(Floats.Lerp(from, to, i / (float)gaps) / street.Length)))];
    }

    protected override void OnStarted()
    {
        // The scenario editor switches the ground off until a map is opened.
        if (!Ground.Exists) return;
        Shape = new LandShape(_plan);
        _mesh = LandBuilder.Build(Shape, _palette);
        if (SkyController.Current is { } sky) sky.FloorHeight = _mesh.Bounds.Min.Y;
        (GetComponent<MeshRenderer>() ?? Owner.AddComponent<MeshRenderer>()).Mesh = _mesh;
    }

    protected override void OnDestroyed() => Destroy(_mesh);
}
