using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Data;

/// <summary>The stroke of the nature brush, and the props that a road being drawn runs over.</summary>
public sealed class NatureBrushTransientModel : ISimpleTransientModel
{
    public Vector3 ActiveNatureBrushPosition { get; set; }

    public ResourceRef<BrushResource> ActiveNatureBrush { get; set; }

    /// <summary>The props placed by the latest brush application.</summary>
    public List<NaturePropData> NewNatureProps { get; set; } = [];

    public HashSet<NaturePropId> NaturePropsMarkedInvalid { get; set; } = [];

    public bool NatureBrushActive { get; set; }

    public void Initialize()
    {
    }
}
