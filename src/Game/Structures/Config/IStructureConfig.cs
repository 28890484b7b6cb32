namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>The structure properties needed for placement and snapping.</summary>
public interface IStructureConfig
{
    /// <summary>Width, height and length in metres.</summary>
    Vector3 GetSize(float tileSizeInMetres);

    /// <summary>The longer side on the ground, in metres.</summary>
    float GetStructureXZMaxExtent(float tileSizeInMetres);

    TerraceSnappingGroup TerraceSnappingGroup { get; }

    SnappingBehaviour SnappingBehaviour { get; }

    IReadOnlyList<TerraceStructureSnapPoint> SnapPoints { get; }
}
