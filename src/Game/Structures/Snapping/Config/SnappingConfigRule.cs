using Korvex.Engine.Content;

namespace Korvex.Vantor.Core.Structures.Snapping.Config;

/// <summary>Reports snapping values that the search cannot work with.</summary>
internal sealed class SnappingConfigRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is not StructureSnappingGlobalConfig config) continue;
            float[] distances =
            [
                config.StructureCollisionSize, config.ReuseLastResultRange, config.StructureGraceSnappingRange,
                config.ReducedValidationStructureSize, config.TerraceSnapSize, config.StructureSnapSize,
                config.StructureColliderNegativeOffset, config.RoadCollisionRadius, config.RoadAdditionalColliderSize,
                config.RoadSnapSize, config.RoadColliderNegativeOffset,
            ];
            if (distances.Min() < 0) check.Report(entry, "snapping distances must not be negative");
            if (config.RoadSnapWeightMultiplier <= 0 || config.StructureSnapWeightMultiplier <= 0)
                check.Report(entry, "weight multipliers must be greater than 0");
            if (config.ColliderPerBoundingBox < 1 || config.PreciseSnappingCheckDistance < 1)
                check.Report(entry, "_colliderPerBoundingBox and _preciseSnappingCheckDistance must be at least 1");
        }
    }
}
