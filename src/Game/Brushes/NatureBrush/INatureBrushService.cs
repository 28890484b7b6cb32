using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Services;

/// <summary>Owns the nature props: paints them for the brush tool, and removes them for the bulldozer, roads and structures.</summary>
public interface INatureBrushService : IService
{
    void SetSelectedBrushResource(ResourceRef<BrushResource> natureBrush);

    void BeginPaint(Vector3 position);

    /// <summary>Continues the stroke; places props when a tick is due.</summary>
    void Paint(Vector3 position);

    void EndPaint();

    /// <summary>Ignores unknown ids and props of layers that may not be deleted.</summary>
    void DestroyNatureProp(NaturePropId naturePropId);

    void DestroyAllNatureProps();

    /// <summary>Marks a prop that the road being drawn would replace.</summary>
    void MarkNaturePropInvalid(NaturePropId naturePropId);

    void UnmarkNaturePropInvalid(NaturePropId naturePropId);

    void DestroyInvalidNatureProps();

    void UnmarkAllNaturePropsInvalid();

    /// <summary>While true, the brush tool's touches go to the nature brush.</summary>
    void SetNatureBrushActive(bool active);
}
