/*
 * Lays four flat tiles around the origin, puts mesh modifiers on them as entities and compares
 * bytes of the rendered height and normal maps. Rebuild marks all quadrants and draws one frame,
 * which has to happen after a change of entities and before Height reads a texel. Disposing the
 * system must leave the tiles' own textures flat.
 */
using System.Numerics;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;
using Korvex.Utilities.Scenario.Terrain;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>Reads back what the terrain system renders. The tiles are 255 m high, so a byte of a height map is a metre.</summary>
public sealed class TerrainDeformationTests(WindowFixture window)
{
    /// <summary>
    /// Metres between two height samples: a tile of 800 m has 257 samples a side, so 800 / 256.
    /// </summary>
    private const float Cell = 3.125f;

    [Fact]
    public void Modifiers_replace_the_heights_of_their_quadrants_until_they_leave() => window.Run(test =>
    {
        TerrainCollider[] tiles = [Tile(-800, 0), Tile(0, 0), Tile(-800, -800), Tile(0, -800)];
        using var arrays = new TerrainArrays(tiles);
        var world = EntityWorld.Default;
        var system = world.System<UpdateTerrainSystem>();
        system.Init((tiles[0], tiles[1], tiles[2], tiles[3]), new Material(StandardShaders.Get("TerrainNormals")), arrays, (0, 1, 2, 3));
        var plate = new Mesh { Positions = [new(-10, 0, -20), new(-10, 0, 20), new(10, 0, 20), new(10, 0, -20)], Parts = [[0, 1, 2, 0, 2, 3]] };
        var id = system.GetMeshMaterialId((plate, new Material(StandardShaders.Get("TerrainModifier"))));
        var mesa = Modifier(new Vector3(0, 90, 0));
        Modifier(new Vector3(0, 60, 0));
        // Centred on sample (32, 64) and lower than the ground at 20, so it shows that a modifier
        // replaces heights and does not only raise them.
        Modifier(new Vector3(32 * Cell, 5, 64 * Cell));

        Rebuild();

        // The higher of the two plates at the origin wins. The bottom right tile is not tagged.
        Assert.Equal([90, 90, 90, 20], [Height(0, 256, 0), Height(1, 0, 0), Height(2, 256, 256), Height(3, 0, 256)]);
        // The plate reaches 10 m in x and 20 m in z, or 3.2 and 6.4 cells: sample (3, 6) is
        // covered, (4, 6) and (3, 7) are not.
        Assert.Equal([90, 20, 20], [Height(1, 3, 6), Height(1, 4, 6), Height(1, 3, 7)]);
        Assert.Equal(5, Height(1, 32, 64));
        // Sample (4, 2) lies beside the drop from 90 to 20, so its normal leans almost fully along
        // x. Flat ground at (100, 100) gives the middle of the byte range.
        Assert.InRange(Read(arrays.Normals.Texture, 257 + 4, 2), 250, 255);
        Assert.InRange(Read(arrays.Normals.Texture, 257 + 100, 100), 127, 128);

        world.Destroy(mesa);
        Rebuild();
        Assert.Equal(60, Height(1, 0, 0));

        system.Dispose();
        Assert.Equal(20, Read(tiles[1].Data!.Textures.Heights, 0, 0));
        Assert.InRange(Read(tiles[1].Data!.Textures.Normals, 4, 2), 127, 128);
        Assert.Empty(test.Errors);

        Entity Modifier(Vector3 position)
        {
            var entity = world.Create();
            world.Set(entity, new EntityTransform(position, Quaternion.Identity));
            world.Set(entity, new TerrainModifier(id));
            world.Set<TopLeftQuadrantTag>(entity);
            world.Set<TopRightQuadrantTag>(entity);
            world.Set<BottomLeftQuadrantTag>(entity);
            return entity;
        }

        void Rebuild()
        {
            system.MarkRebuild(Quadrants.All);
            test.Draw();
        }

        // The slices lie side by side in one texture, so slice 1 starts at column 257.
        int Height(int slice, int x, int z) => Read(arrays.Heights.Texture, slice * TerrainData.Resolution + x, z);
    });

    private static int Read(RenderTexture texture, int x, int y) => EngineHost.Current.Graphics.ReadPixels(texture)[(y * texture.Width + x) * 4];

    private static TerrainCollider Tile(float x, float z)
    {
        var data = new TerrainData(new Vector3(800, 255, 800));
        for (var i = 0; i < TerrainData.Resolution * TerrainData.Resolution; i++) data.Heights[i % TerrainData.Resolution, i / TerrainData.Resolution] = 20;
        var tile = new SceneObject("Tile").AddComponent<TerrainCollider>();
        tile.Transform.Position = new Vector3(x, 0, z);
        tile.Data = data;
        return tile;
    }
}
