namespace Korvex.Utilities.Scenario.Terrain;

/// <summary>The four tiles that can be deformed.</summary>
[Flags]
public enum Quadrants
{
    None = 0,
    TopLeft = 1,
    TopRight = 2,
    BottomLeft = 4,
    BottomRight = 8,
    All = TopLeft | TopRight | BottomLeft | BottomRight,
}

/// <summary>
/// Stamps a mesh into the height map of every quadrant whose tag the entity has. The id is from
/// <see cref="UpdateTerrainSystem.GetMeshMaterialId"/>.
/// </summary>
public readonly record struct TerrainModifier(int MeshIndex);

/// <summary>Draws a <see cref="TerrainModifier"/> into the top left tile.</summary>
public readonly record struct TopLeftQuadrantTag;

/// <summary>Draws a <see cref="TerrainModifier"/> into the top right tile.</summary>
public readonly record struct TopRightQuadrantTag;

/// <summary>Draws a <see cref="TerrainModifier"/> into the bottom left tile.</summary>
public readonly record struct BottomLeftQuadrantTag;

/// <summary>Draws a <see cref="TerrainModifier"/> into the bottom right tile.</summary>
public readonly record struct BottomRightQuadrantTag;
