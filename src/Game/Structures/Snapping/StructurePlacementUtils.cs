using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;

namespace Korvex.Vantor.Core.Structures.Utilities;

/// <summary>Geometry of placed structures.</summary>
public static class StructurePlacementUtils
{
    /// <summary>The structure's axes as unit vectors.</summary>
    public static Directions GetNormalizedStructureDirections(StructureData structure) => new(structure.Rotation, Vector3.One);

    /// <summary>The vectors from the structure's centre to its sides.</summary>
    public static Directions GetStructureDirections(StructureData structure, StructureConfig config, StructuresGlobalConfig globalConfig) =>
        new(structure.Rotation, config.GetSize(globalConfig.TileSizeInMetres) / 2);

    /// <summary>The six axis directions of a rotated box in world space, scaled by a size.</summary>
    public readonly struct Directions(Quaternion rotation, Vector3 size)
    {
        public Vector3 Up { get; } = Vector3.Transform(Vectors.Up * size.Y, rotation);

        public Vector3 Left => -Right;

        public Vector3 Right { get; } = Vector3.Transform(Vectors.Right * size.X, rotation);

        public Vector3 Back => -Forward;

        public Vector3 Forward { get; } = Vector3.Transform(Vectors.Forward * size.Z, rotation);

        public Vector3 Down => -Up;
    }
}
