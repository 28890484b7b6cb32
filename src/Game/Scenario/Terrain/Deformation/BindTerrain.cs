/*
 * Builds the texture arrays from the authored tiles at start and hands them, with the four
 * quadrants, to the shared terrain system. This component owns the arrays and releases them when
 * it is destroyed.
 */
using Korvex.Engine.Entities;
using Korvex.Engine.Terrain;

namespace Korvex.Utilities.Scenario.Terrain;

/// <summary>Passes authored tiles to the <see cref="UpdateTerrainSystem"/>, for scenes that run without the game.</summary>
public sealed class BindTerrain : Component
{
    /// <summary>In slice order.</summary>
    [Authored] private List<TerrainCollider> _terrains = [];

    [Authored] private TerrainCollider _tlQuadrant = null!;
    [Authored] private TerrainCollider _trQuadrant = null!;
    [Authored] private TerrainCollider _blQuadrant = null!;
    [Authored] private TerrainCollider _brQuadrant = null!;
    [Authored] private Material _calculateNormalsMaterial = null!;
    /// <summary>
    /// Each index has to be its quadrant's position in the terrain list, because a rebuild copies
    /// the quadrant into that slice.
    /// </summary>
    [Authored] private int _tlQuadrantIndex;
    [Authored] private int _trQuadrantIndex;
    [Authored] private int _blQuadrantIndex;
    [Authored] private int _brQuadrantIndex;
    private TerrainArrays? _arrays;

    protected override void OnStarted()
    {
        _arrays = new TerrainArrays(_terrains);
        EntityWorld.Default.System<UpdateTerrainSystem>().Init(
            (_tlQuadrant, _trQuadrant, _blQuadrant, _brQuadrant), _calculateNormalsMaterial, _arrays,
            (_tlQuadrantIndex, _trQuadrantIndex, _blQuadrantIndex, _brQuadrantIndex));
    }

    protected override void OnDestroyed()
    {
        // Without a start there is nothing to release, and the shared system is left alone.
        if (_arrays is null) return;
        // The system goes first, as it renders into the arrays.
        EntityWorld.Default.System<UpdateTerrainSystem>().Dispose();
        _arrays.Dispose();
    }
}
