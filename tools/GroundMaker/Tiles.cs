using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Terrain;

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
        WriteMap(folder, "Terrain_Hilltop", Isle);
        WriteMap(folder, "Terrain_Orchard", Terraces);
        WriteMap(folder, "Terrain_Valley", Mountains);
        WriteMap(folder, "Terrain_Brook", Hollow);
    }

    /// <summary>A scenario's four tiles that meet at the origin, where its land lies. All others are plain.</summary>
    private static void WriteMap(string folder, string name, Func<Vector3, float> landAt)
    {
        Write(folder, name + "_TopLeft", new Vector3(-800f, 0f, 0f), _size, heightAt);
        Write(folder, name + "_TopRight", new Vector3(0f, 0f, 0f), _size, heightAt);
        Write(folder, name + "_BottomLeft", new Vector3(-800f, 0f, -800f), _size, heightAt);
        Write(folder, name + "_BottomRight", new Vector3(0f, 0f, -800f), _size, heightAt);

        // Nobody sees the ground beyond the board; what is level there takes no room in the file.
        float heightAt(Vector3 place) =>
            landAt(place) * Floats.Clamp01((190f - MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Z))) / 40f);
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

    // One hill in the sea, wide and level on its top.
    private static float Isle(Vector3 place) =>
        Unevenness(place)
        + Hill(place with { Z = place.Z * 1.35f }, 0f, 21f, height: 14f, top: 52f, foot: 70f)
        + Hill(place, -30f, 38f, height: 5f, top: 5f, foot: 20f)
        + Hill(place, 50f, -22f, height: 6f, top: 3f, foot: 24f);

    // Broad steps, the highest behind.
    private static float Terraces(Vector3 place) =>
        Unevenness(place) + Step(place, 22f) + Step(place, 48f);

    // Peaks on two sides of a lake.
    private static float Mountains(Vector3 place) =>
        Unevenness(place)
        + Peak(place, -78f, 54f, height: 38f, foot: 60f)
        + Peak(place, -18f, 72f, height: 30f, foot: 42f)
        + Peak(place, -102f, 8f, height: 24f, foot: 40f)
        + Peak(place, 34f, 82f, height: 24f, foot: 40f)
        + Hill(place, 88f, 60f, height: 9f, top: 6f, foot: 36f);

    private static float Peak(Vector3 place, float x, float z, float height, float foot)
    {
        var distance = Vector3.Distance(place with { Y = 0f }, new Vector3(x, 0f, z));
        var ridges = Noise.At(new Vector3(place.X * 0.09f, 5f, place.Z * 0.09f)) - 0.5f;
        var share = Floats.Clamp01(1f - distance / foot);
        return height * share * share * (1.9f - 0.9f * share) + height * 0.45f * ridges * share;
    }

    // Almost level, and a little higher all round.
    private static float Hollow(Vector3 place) =>
        Unevenness(place) * 2f
        + Hill(place, -66f, 48f, height: 5f, top: 4f, foot: 36f)
        + Hill(place, 62f, 52f, height: 6f, top: 8f, foot: 38f);

    private static float Step(Vector3 place, float z)
    {
        var share = Floats.Clamp01((place.Z - z - 8f * MathF.Sin(place.X * 0.03f)) / 9f);
        return 4f * share * share * (3f - 2f * share);
    }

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
