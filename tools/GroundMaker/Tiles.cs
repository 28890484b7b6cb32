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
        Write(folder, "Terrain_Meadow", new Vector3(-400f, 0f, -400f), Meadow);
        Write(folder, "Terrain_Plain", Vector3.Zero, static _ => 0f);
        WriteMap(folder, "Terrain_Sandbox", Sandbox);
        WriteMap(folder, "Terrain_Harbour", Harbour);
        WriteMap(folder, "Terrain_Hilltop", Hilltop);
        WriteMap(folder, "Terrain_Orchard", Orchard);
        WriteMap(folder, "Terrain_Valley", Valley);
        WriteMap(folder, "Terrain_Brook", Brook);
    }

    /// <summary>Writes a scenario's four tiles that meet at the origin, under its land. All other tiles are flat.</summary>
    private static void WriteMap(string folder, string name, Func<Vector3, float> landAt)
    {
        Write(folder, name + "_TopLeft", new Vector3(-800f, 0f, 0f), HeightAt);
        Write(folder, name + "_TopRight", Vector3.Zero, HeightAt);
        Write(folder, name + "_BottomLeft", new Vector3(-800f, 0f, -800f), HeightAt);
        Write(folder, name + "_BottomRight", new Vector3(0f, 0f, -800f), HeightAt);

        // The ground beyond the board is never visible; flattening it keeps the file small.
        float HeightAt(Vector3 position) =>
            landAt(position) * Floats.Clamp01((190f - MathF.Max(MathF.Abs(position.X), MathF.Abs(position.Z))) / 40f);
    }

    // Almost flat, with one round hill for a mill.
    private static float Meadow(Vector3 position) =>
        Unevenness(position) + 8f * MathF.Exp(-Vector3.DistanceSquared(position with { Y = 0f }, new Vector3(48f, 0f, 34f)) / (2f * 10.7f * 10.7f));

    // Scenarios: hills stay at the rim. The land plans flatten the lawn and carve cliffs and water.
    private static float Sandbox(Vector3 position) =>
        Hill(position, -82f, 68f, height: 17f, top: 8f, foot: 36f)
        + Hill(position, -102f, 36f, height: 6f, top: 3f, foot: 24f)
        + Hill(position, -34f, 92f, height: 8f, top: 8f, foot: 40f)
        + Hill(position, 10f, 74f, height: 7f, top: 8f, foot: 22f);

    private static float Harbour(Vector3 position) =>
        Hill(position, -76f, 60f, height: 11f, top: 8f, foot: 32f)
        + Hill(position, -20f, 84f, height: 8f, top: 10f, foot: 40f)
        + Hill(position, 30f, 82f, height: 7f, top: 8f, foot: 36f)
        + Hill(position, 78f, 58f, height: 7f, top: 9f, foot: 28f);

    private static float Hilltop(Vector3 position) =>
        Hill(position, -50f, 52f, height: 4f, top: 8f, foot: 20f) + Hill(position, 62f, 50f, height: 2.5f, top: 7f, foot: 16f);

    // Broad terraces, rising towards the back.
    private static float Orchard(Vector3 position) =>
        Step(position, 35f) + Step(position, 50f) + Hill(position, -70f, 56f, height: 4f, top: 7f, foot: 22f);

    // The wooded foothills on which the peaks stand.
    private static float Valley(Vector3 position) =>
        Hill(position, -78f, 66f, height: 12f, top: 16f, foot: 48f)
        + Hill(position, -24f, 80f, height: 8f, top: 16f, foot: 40f)
        + Hill(position, -100f, 20f, height: 7f, top: 4f, foot: 26f);

    private static float Brook(Vector3 position) =>
        Hill(position, -64f, 54f, height: 6f, top: 4f, foot: 26f) + Hill(position, 50f, 54f, height: 4f, top: 16f, foot: 34f);

    private static float Step(Vector3 position, float z) =>
        3f * Floats.SmoothStep(Floats.Clamp01((position.Z - z - 2f * MathF.Sin(position.X * 0.04f)) / 7f));

    private static float Unevenness(Vector3 position) => Noise.At(new Vector3(position.X * 0.06f, 3f, position.Z * 0.06f)) * 0.35f;

    /// <summary>A flat-topped hill with a smoothstep slope; top and foot are radii.</summary>
    private static float Hill(Vector3 position, float x, float z, float height, float top, float foot)
    {
        var distance = Vector3.Distance(position with { Y = 0f }, new Vector3(x, 0f, z));
        var t = Floats.Clamp01((foot - distance) / (foot - top));
        return height * t * t * (3f - 2f * t);
    }

    private static void Write(string folder, string name, Vector3 corner, Func<Vector3, float> heightAt)
    {
        var data = new TerrainData(_size);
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
