using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Landscape;

/// <summary>
/// Shows a piece of land on its board, made from an authored plan and the ground of the tiles below it. Its object
/// stands at the origin.
/// </summary>
public sealed class LandModel : Component
{
    [Authored] private LandPlan _plan = new();
    [Authored] private LandPalette _palette = new();
    private Mesh? _mesh;

    public LandPlan Plan
    {
        get => _plan;
        set => _plan = value;
    }

    /// <summary>Shapes the ground and builds the picture anew: after tiles or the plan were changed.</summary>
    public void Build()
    {
        var old = _mesh;
        _mesh = LandBuilder.Build(_plan, _palette);
        var renderer = GetComponent<MeshRenderer>() ?? Owner.AddComponent<MeshRenderer>();
        renderer.Mesh = _mesh;
        Destroy(old);
    }

    // Where tiles get their ground later, whoever brings it calls Build.
    protected override void OnStarted()
    {
        if (Ground.IsThere) Build();
    }

    protected override void OnDestroyed() => Destroy(_mesh);
}
