using Korvex.Engine.Entities;

namespace Korvex.Utilities.Scenario.Fence;

/// <summary>
/// The data shared by all pieces of a fence. The height range is their lowest and highest y, for culling; switch distances beyond
/// <c>LodCount</c> are infinite.
/// </summary>
public readonly record struct FenceInfo(
    int MaterialId, int Layer, int LodCount, int AssetId, Vector2 HeightRange, Vector4 LodDistances1, Vector4 LodDistances2,
    bool UseTerrainHeight, float HeightPosition);

/// <summary>A corner of the outline, local to the fence. A hole leaves the edge to the next corner open.</summary>
public readonly record struct FenceShapeCorners(Vector3 Position, bool IsHole);

/// <summary>An edge of the outline, as two corner indices.</summary>
public readonly record struct FenceShapeEdges(int StartCorner, int EndCorner);

/// <summary>Requests that a fence is generated again in this frame.</summary>
public readonly record struct GenerateFenceTag;

/// <summary>The pieces that cover the edges of a fence; see <see cref="FenceFillObject"/>.</summary>
public readonly record struct FillObjectComponent(
    float ReferenceLength, bool Stretch, MeshIdContainer MeshIdContainer, bool UseCapMeshes, float CapMeshSize,
    MeshIdContainer CapStartMeshIds, MeshIdContainer CapEndMeshIds);

/// <summary>The pieces at the corners of a fence; see <see cref="FenceCornerObject"/>.</summary>
public readonly record struct CornerObjectComponent(
    FenceCornerObject.RotationMode RotationMode, float RotationStaticDirection, float RotationSourceTargetInterpolationValue,
    float RotationRandomness, uint InitialRandomSeed, MeshIdContainer MeshIdContainer);

/// <summary>The pieces spaced along the edges of a fence; see <see cref="FenceRepeatingObject"/>.</summary>
public readonly record struct RepeatingObjectComponent(
    FenceRepeatingObject.RotationMode RotationMode, float Distance, float DistanceVariation, float RotationStaticDirection,
    float RotationRandomness, uint InitialRandomSeed, MeshIdContainer MeshIdContainer);

/// <summary>The registry ids of a new piece, until they are resolved to a <see cref="RenderMesh"/>.</summary>
public readonly record struct AddMeshMaterial(int Mesh, int Material, int Layer, Vector2 HeightRange);

/// <summary>Marks a generated piece and references its fence.</summary>
public readonly record struct FenceLodChild(Entity FenceGeneratorEntity);
