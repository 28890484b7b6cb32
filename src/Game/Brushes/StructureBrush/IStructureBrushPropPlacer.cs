using Korvex.Vantor.Core.Structures.Config;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Services;

/// <summary>A structure that the brush may create, and where.</summary>
public readonly record struct StructurePropPlacement(Vector3 Position, Quaternion Rotation, IStructureConfig StructureToPlace);

/// <summary>Decides which structure the structure brush places next, and where.</summary>
public interface IStructureBrushPropPlacer
{
    /// <summary>Starts loading the brush; the empty reference loads nothing.</summary>
    void Initialize(ResourceRef<BrushResource> brushResource);

    /// <summary>Null when nothing may be placed here or now.</summary>
    StructurePropPlacement? GetPropPlacement(Vector3 worldPosition, Quaternion? drawDirection);
}
