using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Services;

/// <summary>Places brushed structures along a stroke. They cost nothing and are not part of the inventory.</summary>
public interface IStructureBrushService : IService
{
    /// <summary>While true, the brush tool's touches go to the structure brush.</summary>
    void SetStructureBrushActive(bool value);

    void SetActiveBrush(ResourceRef<BrushResource> brushResource);

    /// <summary>Places the next structure if there is room and enough time has passed. Snapping overrides the rotation.</summary>
    void Paint(Vector3 worldPosition, Quaternion? defaultStructureRotation);

    void StartPaint(Vector3 worldPosition);

    void EndPaint();
}
