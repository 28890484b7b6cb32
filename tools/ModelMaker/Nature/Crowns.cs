using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Nature;

/// <summary>Trunks and crowns, from which every tree and bush is put together.</summary>
public static class Crowns
{
    // Trunks begin below the ground, so that a tree on a slope has no gap under it.
    private const float RootDepth = 0.4f;

    public static void Trunk(this Workbench bench, float height, float radius, Color? bark = null)
    {
        var color = bark ?? Palette.Wood * 0.8f;
        bench.TurnedInTwoTones(
            6, color * 0.9f, color * 1.1f,
            [new(radius * 1.7f, -RootDepth), new(radius * 1.1f, 0.5f), new(radius * 0.7f, height)]);
    }

    /// <summary>
    /// One large blob with smaller ones around it; their normals are bent away from the centre, so that they read as one volume.
    /// </summary>
    /// <param name="core">Subdivisions of the large blob; 1 for low-poly trees.</param>
    /// <returns>Centre and radius of each smaller blob, for attaching fruit or blossoms.</returns>
    public static (Vector3 Centre, Vector3 Radius)[] Crown(this Workbench bench, Vector3 centre, Vector3 radius, LeafPaint leaves, int lumps = 7, int core = 2)
    {
        const float GoldenAngle = 2.399f, Lowest = -0.25f, Highest = 0.8f;
        var random = bench.Random;
        var places = new (Vector3 Centre, Vector3 Radius)[lumps];
        var paint = LeafShades(bench, leaves, centre.Y, radius.Y * 1.25f);
        using (bench.MadeOf(Surface.Foliage))
        {
            bench.Lump(centre, radius * new Vector3(1, 0.94f, 1), core, 0.22f, random.Between(0, 50), paint, centre, 0.45f);
            for (var i = 0; i < lumps; i++)
            {
                var (sin, cos) = MathF.SinCos(i * GoldenAngle + random.Between(-0.3f, 0.3f));
                var (rise, reach) = MathF.SinCos(float.Lerp(Lowest, Highest, i / (lumps - 1f)));
                var place = centre + new Vector3(cos * reach, rise, sin * reach) * radius * 0.72f;
                places[i] = (place, radius * random.Between(0.5f, 0.66f));
                bench.Lump(place, places[i].Radius, 1, 0.2f, random.Between(0, 50), paint, centre, 0.35f);
            }
        }
        return places;
    }

    /// <summary>A gradient over twice the reach: light at the top and on upward-facing surfaces, dark below.</summary>
    public static Func<Vector3, Vector3, Color> LeafShades(Workbench bench, LeafPaint leaves, float middle, float reach)
    {
        var light = bench.Random.Between(0.94f, 1.06f);
        var warmth = bench.Random.Between(-0.03f, 0.05f);
        var top = leaves.Top.Warmer(warmth);
        return (position, normal) =>
        {
            var height = (position.Y - middle + reach) / (2 * reach);
            return leaves.Low.Towards(top, Math.Clamp(height * 0.72f + normal.Y * 0.22f + 0.1f, 0, 1)) * light;
        };
    }
}
