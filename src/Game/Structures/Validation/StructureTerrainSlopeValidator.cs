/*
 * Samples the terrain height on a grid spread over the rotated footprint and compares the highest
 * with the lowest sample. The total difference counts, not the steepness, so a long structure
 * fails on a gentle slope that a short one passes.
 */
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Validation;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Structures.Validation;

/// <summary>Refuses uneven ground, judged by a grid of height samples across the footprint.</summary>
public sealed class StructureTerrainSlopeValidator : IValidator<StructurePlacementValidator, StructurePlacementValidatorData>
{
    private readonly TerrainDataReader _terrainDataReader = DataReaders.Cache.Require<TerrainDataReader>();

    private readonly StructuresGlobalConfig _structuresGlobalConfig =
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<StructuresGlobalConfig>();

    public void Validate(StructurePlacementValidator context, StructurePlacementValidatorData data)
    {
        var position = data.StructureSnappingEvaluation?.SnappedPosition ?? data.Position;
        var rotation = data.StructureSnappingEvaluation?.Rotation ?? data.Rotation;
        var (columns, rows) = _structuresGlobalConfig.StructureHeightCheckPointsCount;
        // The extremes start reversed so that the first sample replaces both. If the grid has no
        // samples, their difference is infinite and the placement fails.
        var lowest = float.MaxValue;
        var highest = float.MinValue;
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                // With 5 columns and a width of 8, the samples lie at -4, -2, 0, 2 and 4, so the
                // outer ones sit exactly on the footprint's edge.
                var offset = new Vector3(Spread(column, columns) * data.Size.X, 0, Spread(row, rows) * data.Size.Z);
                var height = _terrainDataReader.GetTerrainHeightAt(position + Vector3.Transform(offset, rotation));
                lowest = MathF.Min(lowest, height);
                highest = MathF.Max(highest, height);
            }
        }

        // A difference equal to the limit already fails.
        if (MathF.Abs(highest - lowest) < _structuresGlobalConfig.MaxAllowedHeightDifference) context.Succeed();
        else context.Fail(ValidationResult.StructureFailOther);
    }

    /// <summary>From -0.5 to 0.5; a single sample lies in the middle.</summary>
    private static float Spread(int index, int count) => count > 1 ? index / (count - 1f) - 0.5f : 0;
}
