/*
 * Goes through the content's assets and reports brush and snapping configs whose numbers the code
 * could not work with; it corrects nothing. Related snapping values share a message, so one
 * snapping config yields at most three reports.
 */
using Korvex.Engine.Content;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;

namespace Korvex.Vantor.Core.Structures.Snapping.Config;

/// <summary>Reports values of snapping and of the structure brush that are out of range.</summary>
internal sealed class SnappingConfigRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
        {
            // Both limits are allowed: 0 and 2 pass.
            if (asset is StructureBrushGlobalConfig { StrokeTime: < 0 or > 2 }) check.Report(entry, "_strokeTime must be between 0 and 2");
            if (asset is not StructureSnappingGlobalConfig config) continue;
            float[] distances =
            [
                config.StructureCollisionSize, config.ReuseLastResultRange, config.StructureGraceSnappingRange,
                config.ReducedValidationStructureSize, config.TerraceSnapSize, config.StructureSnapSize,
                config.StructureColliderNegativeOffset, config.RoadCollisionRadius, config.RoadAdditionalColliderSize,
                config.RoadSnapSize, config.RoadColliderNegativeOffset, config.MaxPlotDistanceToFinger,
            ];
            // The smallest value decides, so several negative distances give a single report. Zero
            // and infinity pass.
            if (distances.Min() < 0) check.Report(entry, "snapping distances must not be negative");
            // Candidate distances are divided by these, so zero is refused as well.
            if (config.RoadSnapWeightMultiplier <= 0 || config.StructureSnapWeightMultiplier <= 0)
                check.Report(entry, "weight multipliers must be greater than 0");
            // A search step of 0 would not advance along the line.
            if (config.ColliderPerBoundingBox < 1 || config.PreciseSnappingCheckDistance < 1)
                check.Report(entry, "_colliderPerBoundingBox and _preciseSnappingCheckDistance must be at least 1");
        }
    }
}
