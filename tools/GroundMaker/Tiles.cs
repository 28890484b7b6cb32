using System.Numerics;
using Korvex.Engine;

namespace Korvex.GroundMaker;

/// <summary>The authored heights of the terrain tiles.</summary>
internal static class Tiles
{
    private static readonly Vector3 _size = new(800f, 100f, 800f);

    public static void Write(string folder)
    {
        Write(folder, "Terrain_Meadow", new Vector3(-400f, 0f, -400f), _size, Meadow);
        Write(folder, "Terrain_Plain", Vector3.Zero, _size, static _ => 0f);
        WriteMap(folder, "Terrain_Sandbox", Valley);
        WriteMap(folder, "Terrain_Harbour", Coast);
    }

    /// <summary>A scenario's four tiles that meet at the origin, where its land lies. All others are plain.</summary>
    private static void WriteMap(string folder, string name, Func<Vector3, float> heightAt)
    {
        Write(folder, name + "_TopLeft", new Vector3(-800f, 0f, 0f), _size, heightAt);
        Write(folder, name + "_TopRight", new Vector3(0f, 0f, 0f), _size, heightAt);
        Write(folder, name + "_BottomLeft", new Vector3(-800f, 0f, -800f), _size, heightAt);
        Write(folder, name + "_BottomRight", new Vector3(0f, 0f, -800f), _size, heightAt);
    }

    // Wide and almost level, with one round hill on which a mill can stand.
    private static float Meadow(Vector3 place) =>
        Unevenness(place) + 8f * MathF.Exp(-Vector3.DistanceSquared(place with { Y = 0f }, new Vector3(48f, 0f, 34f)) / (2f * 10.7f * 10.7f));

    // A level floor between wooded hills. The river comes from a higher valley behind.
    private static float Valley(Vector3 place) =>
        Unevenness(place)
        + Hill(place, -75f, 54f, height: 20f, top: 8f, foot: 46f)
        + Hill(place, -104f, 30f, height: 9f, top: 3f, foot: 34f)
        + Hill(place, -36f, 72f, height: 9f, top: 3f, foot: 24f)
        + Hill(place, -8f, 84f, height: 8f, top: 26f, foot: 39f)
        + Hill(place, 56f, 52f, height: 12f, top: 9f, foot: 32f)
        + Hill(place, 100f, 66f, height: 19f, top: 5f, foot: 42f)
        + Hill(place, -104f, -70f, height: 5f, top: 3f, foot: 30f);

    private static float Coast(Vector3 place) =>
        Unevenness(place)
        + Hill(place, -76f, 60f, height: 13f, top: 8f, foot: 40f)
        + Hill(place, 78f, 48f, height: 13f, top: 10f, foot: 34f);

    private static float Unevenness(Vector3 place) => Noise.At(new Vector3(place.X * 0.06f, 3f, place.Z * 0.06f)) * 0.35f;

    /// <summary>Level on its top, and gentle at its foot. Both are distances from its middle.</summary>
    private static float Hill(Vector3 place, float x, float z, float height, float top, float foot)
    {
        var distance = Vector3.Distance(place with { Y = 0f }, new Vector3(x, 0f, z));
        var share = Floats.Clamp01((foot - distance) / (foot - top));
        return height * share * share * (3f - 2f * share);
    }

    private static void Write(string folder, string name, Vector3 corner, Vector3 size, Func<Vector3, float> heightAt)
    {
        var data = new TerrainData(size);
        for (var row = 0; row < TerrainData.Resolution; row++)
        {
            for (var column = 0; column < TerrainData.Resolution; column++)
                data.Heights[column, row] = heightAt(data.Heights.PointAt(column, row) + corner);
        }

        using var file = File.Create(Path.Combine(folder, name + ".terrain"));
        data.Write(file);
        Console.WriteLine($"{name}: {file.Length / 1024} KB");
    }
}
