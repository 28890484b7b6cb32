using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Workshop;

namespace Korvex.ModelMaker.Plots;

/// <summary>
/// The ground that a placeable structure occupies, while it is being laid out. Positions are (x, z) in metres from its centre;
/// the street runs along <see cref="Front"/>, and +x is to the right as seen from there.
/// </summary>
/// <param name="tilesWide">Must match the structure's config, like <paramref name="tilesLong"/>.</param>
/// <param name="building">Models the building, if the plot has one.</param>
public sealed class Plot(Workbench bench, int tilesWide, int tilesLong, Action<Workbench>? building = null)
{
    private const float TileSize = 4;

    public Workbench Bench => bench;

    public float Right => tilesWide * TileSize / 2;

    public float Left => -Right;

    public float Back => tilesLong * TileSize / 2;

    public float Front => -Back;

    /// <summary>Places the building. At full size most would leave no room for a garden.</summary>
    public void Building(float x, float z, float scale) => Building(x, z, new Vector3(scale));

    public void Building(float x, float z, Vector3 scale)
    {
        var placement = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(x, 0, z);
        using (bench.Place(placement))
            (building ?? throw new InvalidOperationException("This plot has no building."))(bench);
        bench.TransformMovingParts(placement);
    }

    /// <summary>Places any other model, optionally in an accent colour of its own.</summary>
    public void Put(Action<Workbench> model, float x, float z, float yaw = 0, float scale = 1, Color? accent = null)
    {
        var paint = bench.Paint;
        bench.Paint = paint with { Accent = accent ?? paint.Accent };
        using (bench.Place(x, Ground.Flagstones.Height, z, yaw, scale))
            model(bench);
        bench.Paint = paint;
    }

    /// <summary>Covers the whole plot.</summary>
    public void Cover(Ground ground) => Cover(ground, Left, Front, Right, Back);

    public void Cover(Ground ground, float left, float front, float right, float back)
    {
        const float Depth = 0.1f;
        using (bench.MadeOf(ground.Surface))
        {
            bench.Box(new((left + right) / 2, -Depth, (front + back) / 2), new(right - left, ground.Height + Depth, back - front),
                ground.Color, bevel: 0);
        }
    }

    public void Circle(Ground ground, float x, float z, float radius, int sides = 16)
    {
        using (bench.MadeOf(ground.Surface))
        using (bench.Place(x, 0, z))
        {
            bench.Turned(sides, ground.Color, new(radius + 0.05f, -0.05f), new(radius, ground.Height));
            bench.Disc(new(0, ground.Height, 0), radius, sides, ground.Color);
        }
    }

    /// <summary>A straight path from the street to <paramref name="end"/>.</summary>
    public void Path(Ground ground, float x, float end, float width = 1.6f) => Cover(ground, x - width / 2, Front, x + width / 2, end);
}
