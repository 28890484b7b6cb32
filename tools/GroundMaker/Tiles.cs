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
        WriteMap(folder, "Terrain_Sandbox", Meadow);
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
        Noise.At(new Vector3(place.X * 0.06f, 3f, place.Z * 0.06f)) * 0.35f
        + Hill(place, new Vector3(48f, 0f, 34f), 8f, 10.7f);

    private static float Hill(Vector3 place, Vector3 top, float height, float width) =>
        height * MathF.Exp(-Vector3.DistanceSquared(place with { Y = 0f }, top) / (2f * width * width));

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
