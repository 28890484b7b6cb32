using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>The pieces that cover the edges of a fence type. A mesh starts at its origin and runs along +z; lists hold one mesh a level.</summary>
public sealed class FenceFillObject
{
    [Authored] private List<Mesh?> _meshes = [];

    /// <summary>The length of the meshes.</summary>
    [Authored] private float _referenceLength = 1;

    /// <summary>One piece for each edge, however long.</summary>
    [Authored] private bool _stretch;

    [Authored] private bool _useCapMeshes;

    /// <summary>How much of each end of an edge is left to the cap.</summary>
    [Authored] private float _capMeshSize = 1;

    [Authored] private List<Mesh?> _capStartMeshes = [];
    [Authored] private List<Mesh?> _capEndMeshes = [];

    public FillObjectComponent GetComponentData(EntityWorld world) => new(
        _referenceLength, _stretch, MeshIdContainer.GetMeshContainer(world, _meshes), _useCapMeshes, _capMeshSize,
        MeshIdContainer.GetMeshContainer(world, _capStartMeshes), MeshIdContainer.GetMeshContainer(world, _capEndMeshes));
}

/// <summary>The pieces that a fence type puts where two of its edges meet, such as corner posts.</summary>
public sealed class FenceCornerObject
{
    [Authored] private List<Mesh?> _meshes = [];
    [Authored] private RotationMode _rotationMode;

    /// <summary>Radians.</summary>
    [Authored] private float _rotationStaticDirection;

    /// <summary>0 faces along the incoming edge, 1 along the outgoing one.</summary>
    [Authored] private float _rotationSourceTargetInterpolationValue = 0.5f;

    /// <summary>1 turns a piece by up to half a turn either way.</summary>
    [Authored] private float _rotationRandomness;

    /// <summary>The direction that a corner piece faces.</summary>
    public enum RotationMode
    {
        InterpolateSourceTarget,
        Static,
    }

    /// <summary>Generates a new random seed.</summary>
    public CornerObjectComponent GetComponentData(EntityWorld world) => new(
        _rotationMode, _rotationStaticDirection, MathF.Max(_rotationSourceTargetInterpolationValue, 0), _rotationRandomness,
        (uint)GlobalRandom.Range(0, int.MaxValue), MeshIdContainer.GetMeshContainer(world, _meshes));
}

/// <summary>The pieces that are spaced along the edges of a fence type, such as posts.</summary>
public sealed class FenceRepeatingObject
{
    [Authored] private List<Mesh?> _meshes = [];
    [Authored] private float _distance = 1;

    /// <summary>1 shifts a piece by up to half the distance either way.</summary>
    [Authored] private float _distanceVariation;

    [Authored] private RotationMode _rotationMode;

    /// <summary>1 turns a piece by up to half a turn either way.</summary>
    [Authored] private float _rotationRandomness;

    /// <summary>Radians.</summary>
    [Authored] private float _rotationStaticDirection;

    /// <summary>The direction that a repeating piece faces.</summary>
    public enum RotationMode
    {
        Direction,
        Static,
    }

    /// <summary>Generates a new random seed.</summary>
    public RepeatingObjectComponent GetComponentData(EntityWorld world) => new(
        _rotationMode, _distance, MathF.Max(_distanceVariation, 0), _rotationStaticDirection, _rotationRandomness,
        (uint)GlobalRandom.Range(0, int.MaxValue), MeshIdContainer.GetMeshContainer(world, _meshes));
}
