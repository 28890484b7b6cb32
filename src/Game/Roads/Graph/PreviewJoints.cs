/*
 * Collects the joints between a previewed stroke and built roads and writes them into the property
 * blocks of the stroke's renderers. Apply goes through the crossings that belong to the stroke and
 * turns each suitable arm into a position, a direction and a signed half width, up to four in all.
 * SplineRoadGraph calls it whenever it sets the valid state of a segment's renderers.
 */
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Road;

namespace Korvex.Vantor.Core.Roads.Graph;

/// <summary>Tells the shader of a stroke where it joins built roads, so that it ends at their kerbs instead of covering them.</summary>
internal sealed class PreviewJoints(IConfigDataReader configs)
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;

    // More joints than the shader has are drawn over the road.
    private static readonly int[] _jointNames = [.. Enumerable.Range(0, 4).Select(static i => ShaderNames.Id($"_Joint{i}"))];
    private static readonly int _widthsName = ShaderNames.Id("_JointWidths");

    private readonly PropertyBlock _block = new();

    public void Apply(MeshRenderer[] renderers, Segment stroke, RoadGraphDataReader roads)
    {
        var joints = (Span<Vector4>)stackalloc Vector4[_jointNames.Length];
        var widths = Vector4.Zero;
        var count = 0;
        var hasSidewalk = ConfigOf(stroke.RoadResourceRef) is { HasSidewalk: true };
        foreach (var (position, crossing) in roads.GetIntersectionData())
        {
            if (crossing.PreviewSegmentId != stroke.Id) continue;
            var arms = crossing.GetDefaultNeighborSegments();
            for (var i = 0; i < arms.Count && count < joints.Length; i++)
            {
                var (id, end) = arms[i];
                // A street runs across a path, not the other way round.
                if (!roads.HasSegment(id, Built) || ConfigOf(roads.GetSegment(id, Built).RoadResourceRef) is not { } road) continue;
                if (hasSidewalk && !road.HasSidewalk) continue;

                var along = roads.GetTangentAtPercentage(id, roads.GetPercentageAtPositionOfSegment(id, position, Built), false, Built);
                // The tangent points towards the road's end, so it is turned round where the road
                // ends here: the direction then leads from the joint into the road. A road that
                // runs along +X and ends here gives (-1, 0).
                var direction = Vector2.Normalize(new Vector2(along.X, along.Z)) * (end == IntersectionPosition.End ? -1 : 1);
                var halfWidth = road.AsphaltWidth - road.Atlas.KerbWidth;
                joints[count] = new Vector4(position.X, position.Z, direction.X, direction.Y);
                // The sign tells a road that passes through (positive) from one that starts or
                // ends here (negative). The index picks the component, so joint 2 uses Z.
                widths[count++] = end == IntersectionPosition.Middle ? halfWidth : -halfWidth;
            }
        }

        foreach (var renderer in renderers)
        {
            renderer.GetBlock(_block);
            for (var i = 0; i < count; i++) _block.SetVector(_jointNames[i], joints[i]);
            // Written whole, so slots from count upwards get width 0, even when an earlier call
            // had filled their joints.
            _block.SetVector(_widthsName, widths);
            renderer.SetBlock(_block);
        }
    }

    private RoadConfig? ConfigOf(ResourceRef<RoadResource> road) => configs.GetRoadConfig(road);
}
