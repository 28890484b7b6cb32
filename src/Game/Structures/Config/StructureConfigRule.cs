using Korvex.Engine.Content;
using Korvex.Vantor.Core.Structures.Snapping;

namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>
/// Reports tuning values that are out of range, and snap points that are missing or no longer fit the plot. Such a terrace would
/// silently not snap, or leave gaps.
/// </summary>
internal sealed class StructureConfigRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is StructureConfig config && FindProblem(config) is { } problem) check.Report(entry, problem);
            if (asset is StructuresGlobalConfig { DragDetectionThreshold: < 0 or > 1 })
                check.Report(entry, "_dragDetectionThreshold must be between 0 and 1");
        }
    }

    private static string? FindProblem(StructureConfig config)
    {
        if (config.SnappingBehaviour != SnappingBehaviour.Default && config.SnapPoints.Count == 0)
            return $"a structure that snaps as {config.SnappingBehaviour} needs _snapPoints";
        if (config.SnappingBehaviour == SnappingBehaviour.Custom) return null;

        var expected = SnappingPointCalculator.CalculateSnapPoints(config).Select(ToTuple).ToList();
        return expected.SequenceEqual(config.SnapPoints.Select(ToTuple))
            ? null
            : $"_snapPoints do not fit the plot and {config.SnappingBehaviour}; expected (TileX, TileZ, Normal, front): {string.Join(", ", expected)}";
    }

    private static (float, float, Vector3, Vector3) ToTuple(TerraceStructureSnapPoint point) =>
        (point.TileX, point.TileZ, point.Normal, point.DirectionToFrontSide);
}
