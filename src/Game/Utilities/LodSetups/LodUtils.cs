namespace Korvex.Utilities.LodSetups;

/// <summary>Repairs LOD transition heights, which must be decreasing and between 0 and 1. Used by authoring tools.</summary>
public static class LodUtils
{
    /// <summary>Minimum difference between transition heights.</summary>
    public const float LOD_MIN_HEIGHT_DIST = 0.005f;

    private static readonly ILogger _logger = new LogLibraryAdapter(typeof(LodUtils));

    public static void FixDuplicateLODs(List<LodLevel> lods)
    {
        if (lods.Count == 0) return;

        if (Math.Abs(Height(lods, 0) - 1) < LOD_MIN_HEIGHT_DIST) FixInvalidLodEntry(lods, 0, LOD_MIN_HEIGHT_DIST);
        for (var i = 1; i < lods.Count; i++)
        {
            if (Collides(lods, i)) FixInvalidLodEntry(lods, i, LOD_MIN_HEIGHT_DIST);
        }

        var last = lods.Count - 1;
        if (last > 0 && Collides(lods, last)) FixInvalidLodEntry(lods, last, LOD_MIN_HEIGHT_DIST / 2);
        RemoveDuplicateLod(lods);
    }

    /// <summary>Lowers a level below the previous one, or further if it is already below.</summary>
    public static void FixInvalidLodEntry(List<LodLevel> lods, int targetIndex, float minDist)
    {
        var isAbove = targetIndex > 0 && Height(lods, targetIndex - 1) <= Height(lods, targetIndex);
        var from = isAbove ? Height(lods, targetIndex - 1) : Height(lods, targetIndex);
        UpdateLodListEntry(lods, targetIndex, from - minDist, minDist);
    }

    public static void UpdateLodListEntry(List<LodLevel> lods, int index, float heightPercentage, float lodMinHeightDist)
    {
        var height = Math.Clamp(heightPercentage, lodMinHeightDist, 1 - lodMinHeightDist);
        lods[index] = lods[index] with { ScreenRelativeTransitionHeight = height };
        _logger.Warn("fixing one lod");
    }

    /// <summary>Drops each level that is not above the next one.</summary>
    public static void RemoveDuplicateLod(List<LodLevel> lods)
    {
        for (var i = 0; i < lods.Count - 1;)
        {
            if (Height(lods, i) <= Height(lods, i + 1)) lods.RemoveAt(i);
            else i++;
        }
    }

    private static float Height(List<LodLevel> lods, int index) => lods[index].ScreenRelativeTransitionHeight;

    private static bool Collides(List<LodLevel> lods, int index) =>
        Height(lods, index - 1) - Height(lods, index) <= LOD_MIN_HEIGHT_DIST;
}
