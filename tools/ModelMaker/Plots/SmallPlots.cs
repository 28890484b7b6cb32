/*
 * Lays out small plots, one per method, by covering the ground and then adding props and plants.
 * The fixed coordinates suit a tile of 4 m, so they stay between -2 and 2, with the street at z =
 * -2. Props go through Plot.Put, which lifts them to the height of flagstones and can lend them an
 * accent colour, while plants are drawn directly on the plot from the ground up.
 */
using System.Numerics;
using Korvex.ModelMaker.Farm;
using Korvex.ModelMaker.Nature;
using Korvex.ModelMaker.Street;
using Korvex.ModelMaker.Workshop;
using static Korvex.ModelMaker.Plots.Borders;
using static Korvex.ModelMaker.Plots.Planting;
using static Korvex.ModelMaker.Plots.YardProps;

namespace Korvex.ModelMaker.Plots;

/// <summary>Structures of a single tile, with which the player fills the gaps between buildings.</summary>
public static class SmallPlots
{
    public static void Bench(Plot plot)
    {
        plot.Cover(Ground.Flagstones, -1.5f, plot.Front, 1.5f, 0.4f);
        plot.Put(Furniture.Bench, 0, -0.5f, 0, 1.1f);
        plot.Flowers(-1, 0.7f, 1, 1.5f, Poppy, Yellow);
        plot.Shrub(-1.35f, 1.2f, Green, 0.62f);
        plot.Shrub(1.35f, 1.2f, Blossom, 0.62f);
    }

    public static void Fountain(Plot plot)
    {
        plot.Cover(Ground.Bricks);
        plot.Put(bench =>
        {
            // Put scales evenly in all directions, so a squashed model needs a placement of its
            // own inside it.
            using (bench.Place(Matrix4x4.CreateScale(0.57f, 0.8f, 0.57f)))
                Furniture.Fountain(bench);
        }, 0, 0);
    }

    public static void FruitStall(Plot plot)
    {
        plot.Cover(Ground.Flagstones);
        // Put expects a model that takes only a bench, so the lambda binds the goods. The accent
        // colours the canopy.
        plot.Put(bench => Stall(bench, Poppy, Yellow, Green.Top, "#E58F3F"), 0, 0.4f, 0, 1, Palette.Red);
        plot.Put(Crate, -1, -1.3f, 10, 1, "#E58F3F");
        plot.Put(Barrel, 1.3f, -1.3f, 0, 0.85f);
    }

    public static void FlowerStall(Plot plot)
    {
        plot.Cover(Ground.Flagstones);
        plot.Put(bench => Stall(bench, Pink, White, Violet, Yellow), 0, 0.4f, 0, 1, Palette.Teal);
        plot.Pot(-1.3f, -1.3f, Blossom);
        plot.Put(Crate, 1, -1.3f, -10, 1, Violet);
    }

    public static void Playground(Plot plot)
    {
        plot.Cover(Ground.Sand);
        plot.Put(Slide, -1.15f, 0, 0, 1, Palette.Red);
        // Turned by 90 degrees, the 2.4 m width of the swing runs along z, beside the slide
        // instead of across it.
        plot.Put(Swing, 0.95f, 0.2f, 90, 1, Palette.Blue);
    }

    public static void Well(Plot plot)
    {
        plot.Circle(Ground.Cobbles, 0, 0, 1.9f);
        // The class name is needed, because a bare Well would mean the method of this class.
        plot.Put(YardProps.Well, 0, 0);
        plot.Put(Barrel, 1.3f, -1.1f, 0, 0.6f);
        plot.Shrub(-1.4f, 1.4f, Green, 0.55f);
    }

    public static void BusStop(Plot plot)
    {
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, 0.7f);
        plot.Put(bench =>
        {
            using (bench.Place(Matrix4x4.CreateScale(0.7f, 0.95f, 0.95f)))
                Furniture.BusStop(bench);
        }, -0.35f, -0.5f, 0, 1, Palette.Teal);
        plot.Line(LowHedge, -1.7f, 1.4f, 1.7f, 1.4f);
    }

    public static void FlowerBed(Plot plot)
    {
        plot.Cover(Ground.Bricks, -1.8f, -1.8f, 1.8f, 1.8f);
        // The grid has five spots per column but colours change every three, so the drifts shift
        // from one column to the next.
        plot.Flowers(-1.5f, -1.5f, 1.5f, 1.5f, Poppy, Yellow, Pink, White, Violet);
        plot.Put(Birdbath, 0, 0, 0, 1.4f);
    }

    public static void Statue(Plot plot)
    {
        plot.Cover(Ground.Flagstones);
        plot.Put(YardProps.Statue, 0, 0.2f);
        plot.Flowers(-1.7f, -0.8f, -1, 1.4f, Poppy, White);
        plot.Flowers(1, -0.8f, 1.7f, 1.4f, Poppy, White);
    }

    public static void Parasol(Plot plot)
    {
        plot.Cover(Ground.Deck);
        plot.Put(Furniture.Parasol, 0, 0, 0, 1, Palette.Amber);
        plot.Pot(-1.4f, 1.4f, Blossom);
    }

    public static void StreetLamp(Plot plot)
    {
        plot.Circle(Ground.Flagstones, 0, -0.6f, 1.35f);
        plot.Put(Furniture.DoubleLamp, 0, -0.6f, 0, 0.9f);
        // The pots stand 0.9 m from the lamp, and their rims of 0.44 m just fit on paving with a
        // radius of 1.35 m.
        plot.Pot(-0.85f, -0.3f, Blossom);
        plot.Pot(0.85f, -0.3f, Green);
    }

    public static void DuckPond(Plot plot)
    {
        plot.Path(Ground.Sand, 0, -1.5f, 1.4f);
        plot.Put(Pond, 0, -0.1f, 0, 1.15f);
        // The scaled water surface is at 0.125 + 0.1 * 1.15 = 0.24 m. Both ducks start below that
        // and rise above it, so they appear to float.
        plot.Put(Duck, 0.5f, -0.5f, 60, 1.2f);
        plot.Put(Duck, -0.3f, -0.8f, 80, 0.7f);
        plot.Put(GroundPlants.Reeds, 0.9f, 1, 0, 0.6f);
        plot.Shrub(-1.4f, 1.4f, Green, 0.55f);
    }

    public static void VegetablePatch(Plot plot)
    {
        plot.Vegetables(-1.8f, -1.8f, 1.8f, 1.8f);
        plot.Put(Farmland.Scarecrow, 0.4f, 0.4f, 15);
    }
}
