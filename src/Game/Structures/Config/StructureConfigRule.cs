using Korvex.Engine.Content;
using Korvex.Vantor.Core.Structures.Snapping;

namespace Korvex.Vantor.Core.Structures.Config;

/// <summary>
/// Reports tuning values that are out of range, plots that do not fit the model, and snap points that are missing or no longer fit the
/// plot. Such a terrace would silently not snap, or leave gaps.
/// </summary>
internal sealed class StructureConfigRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        var tileSize = check.Assets.Select(static asset => asset.Asset).OfType<StructuresGlobalConfig>().FirstOrDefault()?.TileSizeInMetres;
        var meshes = check.Assets.ToDictionary(static asset => asset.Entry.Id, static asset => FindMesh(asset.Asset));
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is StructureConfig config)
            {
                if (FindProblem(config) is { } problem) check.Report(entry, problem);
                if (tileSize is { } metres && meshes.GetValueOrDefault(config.StructureTemplateAssetReference.AssetGuid) is { } mesh)
                    CheckSize(check, entry, config, mesh.Bounds, metres);
            }

            if (asset is StructuresGlobalConfig { DragDetectionThreshold: < 0 or > 1 })
                check.Report(entry, "_dragDetectionThreshold must be between 0 and 1");
        }
    }

    private static Mesh? FindMesh(EngineObject asset) => (asset is Model model ? model.Template : asset as SceneObject)?.GetComponent<MeshRenderer>()?.Mesh;

    /// <summary>The model is centred on its plot and has to reach the sides and the street.</summary>
    private static void CheckSize(ContentCheck check, AssetEntry entry, StructureConfig config, Bounds bounds, float tileSize)
    {
        var tiles = Vector3.Max(bounds.Max, -bounds.Min) * 2 / tileSize;
        var (width, length) = (Math.Max(1, (int)MathF.Round(tiles.X)), Math.Max(1, (int)MathF.Round(tiles.Z)));
        if (width != config.TileWidth || length != config.TileLength)
            check.Report(entry, $"the plot has {config.TileWidth} x {config.TileLength} tiles, but its model has the size of {width} x {length}");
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
