/*
 * Lays out the grounds around farm buildings, mills, towers and other country buildings. Every
 * method takes a plot, sets the building first, then adds ground, borders, props and plants at
 * fixed spots. Positions are x and z on the plot, with the street at the lower z. Where Enclose
 * makes a gate, its x repeats the x of the path, so the two have to be moved together.
 */
using Korvex.ModelMaker.Farm;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Nature;
using Korvex.ModelMaker.Street;
using Korvex.ModelMaker.Workshop;
using static Korvex.ModelMaker.Plots.Borders;
using static Korvex.ModelMaker.Plots.Planting;
using static Korvex.ModelMaker.Plots.YardProps;

namespace Korvex.ModelMaker.Plots;

/// <summary>The yards of farm buildings, mills and towers.</summary>
public static class CountryYards
{
    public static void Barn(Plot plot)
    {
        plot.Building(0, 1.1f, 0.8f);
        plot.Path(Ground.Dirt, 0, -2.4f, 3.4f);
        // The gate is 0.4 wider than the 3.4 path, which leaves 0.2 free beside it on either hand.
        plot.Enclose(WhiteRails, WhiteRails, 0, 3.8f);
        plot.Put(Farmland.Cow, -3.7f, -4.2f, 100, 0.8f);
        plot.Put(Farmland.HayStack, 4, -4.1f, 0, 0.7f);
        plot.Put(Barrel, 2.2f, -3.2f);
    }

    public static void Silos(Plot plot)
    {
        plot.Building(0, 0.6f, 0.88f);
        plot.Cover(Ground.Dirt, -5.6f, plot.Front, 5.6f, 3.6f);
        // No front border here: the dirt runs up to plot.Front, and the rails begin at -3.6, so
        // the yard is open to the street.
        plot.EncloseBack(Rails, -3.6f);
        plot.Put(Farmland.HayBale, 3.9f, -2.6f, 20, 0.8f);
        plot.Put(Sacks, -2.8f, -2.3f);
        plot.Put(Barrel, -4.5f, -2.6f);
    }

    public static void Greenhouse(Plot plot)
    {
        plot.Building(0.7f, 1.4f, 0.85f);
        plot.Path(Ground.Sand, -2.8f, 2.2f, 1.2f);
        plot.EncloseBack(Rails, -3.6f);
        plot.Vegetables(-1.8f, -3.6f, 1.2f, -1);
        plot.Flowers(1.7f, -3.6f, 3.1f, -1, Poppy, Yellow, Pink);
        // Stands at the x of the path, just past its end at 2.2.
        plot.Put(Barrel, -2.8f, 2.9f);
    }

    public static void Windmill(Plot plot)
    {
        plot.Building(0, 0.8f, 0.92f);
        plot.Path(Ground.Dirt, 0, -2.5f, 2.2f);
        plot.Enclose(WhiteRails, WhiteRails, 0, 2.8f);
        plot.Put(Sacks, 2.3f, -3.6f);
        plot.Put(Farmland.Sheep, -5.4f, -3.4f, 130);
        // Smaller than the first sheep and turned another way, so the two do not look like copies.
        plot.Put(Farmland.Sheep, -5.8f, 0.4f, 20, 0.8f);
        plot.Put(Farmland.HayStack, 5.7f, 3.6f, 0, 0.85f);
        plot.Flowers(4.4f, -5, 7, -3.8f, Poppy, Yellow);
        plot.Shrub(-6, 4.2f, Green, 1);
    }

    public static void Watermill(Plot plot)
    {
        plot.Building(-0.4f, 0.5f, 0.85f);
        plot.Path(Ground.Cobbles, -2.1f, -3, 2);
        plot.Enclose(LowHedge, Rails, -2.1f, 2.6f);
        plot.Cover(Ground.Cobbles, 2.2f, -3, 4.4f, 4.8f);
        // The water lies within the cobbles laid just before, which show as a rim of 0.2 on the
        // left and 0.3 on the right and at the far end.
        using (plot.Bench.MadeOf(Surface.Water, -2))
            plot.Bench.Quad(new(2.4f, 0.16f, -3), new(4.1f, 0.16f, -3), new(4.1f, 0.16f, 4.5f), new(2.4f, 0.16f, 4.5f), new(0, 1, 0), "#7CC6C9");
        plot.Put(Pond, 3.6f, -3.6f);
        // Set 0.3 off the middle of the pond in x and z, so moving one means moving the other.
        plot.Put(Duck, 3.9f, -3.9f, 60);
        plot.Put(Sacks, 0.4f, -4.1f);
        plot.Shrub(-4.4f, -4.3f, Lilac);
        plot.Climber(-1.2f, 4.25f, 180, White);
    }

    public static void WaterTower(Plot plot)
    {
        plot.Building(0, 0.4f, 0.9f);
        plot.Path(Ground.Sand, 0, -1.6f);
        plot.Enclose(LowHedge, LowHedge, 0, 2.2f);
        plot.Flowers(-3, -3, -1.3f, -2.2f, Yellow, White);
        plot.Shrub(2.4f, -2.4f, Blossom);
        plot.Shrub(-2.5f, 2.6f, Green);
    }

    public static void Boathouse(Plot plot)
    {
        plot.Building(0, 1.6f, 0.85f);
        plot.Cover(Ground.Sand, plot.Left, plot.Front, plot.Right, -2);
        plot.Path(Ground.Deck, 0, -2.4f, 2.4f);
        // A step as wide as the deck path, covering z from -3.15 to -2.45, just short of where the
        // path ends.
        plot.Bench.Box(new(0, 0, -2.8f), new(2.4f, 0.35f, 0.7f), Palette.Planks * 0.92f, bevel: 0);
        // Put takes no height, so the bench itself is raised by 0.2 for the boat. The scope ends
        // with this one call, and the props after it stand at the usual level.
        using (plot.Bench.Place(0, 0.2f, 0))
            plot.Put(Boats.RowingBoat, 2.6f, -4.3f, 15, 0.7f, Palette.Teal);
        plot.Put(Lifebuoy, -1.9f, -5.2f);
        plot.Put(Barrel, -3.1f, -3.3f);
        plot.Put(Crate, -3, -4.4f, 20, 1, Palette.Mist);
    }

    public static void Chapel(Plot plot)
    {
        plot.Building(0, 1, 0.85f);
        plot.Path(Ground.Sand, 0, -2.8f);
        plot.Enclose(StoneWall, StoneWall, 0, 2.3f);
        plot.Cypress(-2.6f, -4.2f, 5);
        plot.Flowers(1.3f, -5.1f, 3.1f, -4.3f, White, Violet);
        plot.Put(Cross, 2.4f, -3.5f);
    }

    public static void Lighthouse(Plot plot)
    {
        plot.Building(-1.3f, 0, 0.88f);
        plot.Path(Ground.Sand, -1.3f, -2);
        // House, path and gate share x = -1.3, off the middle of the plot, so the front runs
        // differ in length.
        plot.Enclose(WhiteRails, WhiteRails, -1.3f, 2.4f);
        plot.Put(Stones.Rocks, -4.7f, -2.4f, 90, 0.9f);
        plot.Put(Lifebuoy, 1, -2.9f);
        plot.Flowers(2.2f, -3, 5, -1.8f, Pink, White);
        plot.Shrub(-4.6f, 2.6f, Green);
    }

    public static void CastleTower(Plot plot)
    {
        plot.Building(0, 0.4f, 0.88f);
        plot.Path(Ground.Cobbles, -1.4f, -2, 2);
        // A single stretch of wall, 4.6 long, in place of an enclosure; the path at -1.4 passes to
        // the left of it.
        plot.Line(StoneWall, 0.8f, -3.6f, 5.4f, -3.6f);
        plot.Put(Stones.Rocks, 4.2f, -1.4f);
        plot.Flowers(1.2f, -3, 3.2f, -2.2f, Poppy);
        plot.Climber(2, 0.1f, 0, Pink);
        plot.Tree(3.9f, 2.6f, Golden, 0.9f);
        plot.Shrub(-4.9f, -2.6f, Green, 0.9f);
        plot.Shrub(-4.9f, 2.9f, Green);
    }
}
