/*
 * Lays out the surroundings of terraced houses, shops and public buildings. The seven terraced
 * ones start with Terrace, which sets the house, the paving and the yard border, and then add
 * their own props; the others call plot.Building and choose their own ground and borders. Crates
 * lines up goods for the shops. Many of the public buildings mirror their props by looping over
 * side = -1 and 1 and multiplying x by it.
 */
using System.Numerics;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Street;
using Korvex.ModelMaker.Workshop;
using static Korvex.ModelMaker.Plots.Borders;
using static Korvex.ModelMaker.Plots.Planting;
using static Korvex.ModelMaker.Plots.YardProps;

namespace Korvex.ModelMaker.Plots;

/// <summary>The forecourts and back yards of terraces, shops and public buildings.</summary>
public static class Forecourts
{
    public static void Greengrocer(Plot plot)
    {
        // The border passed to Terrace goes round the back yard; the street side stays open.
        Terrace(plot, BrickWall);
        // Four crates from x = -2.9 to 0.25. Green is a leaf paint, so its Top is picked out to
        // serve as a single colour.
        Crates(plot, -2.9f, -5.3f, Poppy, Yellow, Green.Top, "#E58F3F");
        plot.Put(Barrel, 0.2f, 4.7f);
        plot.Tree(2.3f, 4.9f, Green, 0.8f);
    }

    public static void Florist(Plot plot)
    {
        Terrace(plot, LowHedge);
        plot.Flowers(-3.4f, -5.7f, -0.4f, -5, Pink, Yellow, Violet);
        plot.Pot(0.5f, -5.3f, Blossom);
        plot.Flowers(0.8f, 4.2f, 3.2f, 5, Poppy, White);
        plot.Shrub(-0.1f, 4.6f, Lilac);
    }

    public static void Chandler(Plot plot)
    {
        Terrace(plot, Boards);
        plot.Put(Barrel, -3.1f, -5.3f);
        // Scaled to 0.8 and set slightly forward, so the pair of barrels does not look repeated.
        plot.Put(Barrel, -2.2f, -5.4f, 0, 0.8f);
        plot.Put(Chalkboard, 0.3f, -5.5f, 70);
        plot.Put(Furniture.Laundry, 1.4f, 4.8f);
    }

    public static void SteppedHouse(Plot plot)
    {
        Terrace(plot, BrickWall);
        // Fences off the right part of the forecourt, with the flower bed starting 0.35 behind it.
        // The left part, where the pot stands, stays open.
        plot.Line(Railings, -0.2f, -5.65f, 3.6f, -5.65f);
        plot.Flowers(0.2f, -5.3f, 3.2f, -4.6f, Poppy, Pink);
        plot.Pot(-3.4f, -5.2f, Green);
        plot.Tree(2.3f, 4.9f, Blossom, 0.8f);
        plot.Put(Bins, 0.2f, 4.8f);
    }

    public static void TallHouse(Plot plot)
    {
        Terrace(plot, Hedge);
        // As in SteppedHouse, a short run on the right alone, here starting at x = 0.
        plot.Line(LowHedge, 0, -5.5f, 3.4f, -5.5f);
        plot.Pot(-3.4f, -5.2f, Lilac);
        plot.Climber(3.3f, -4.3f, 0, Pink, 5);
        plot.Cypress(2.8f, 4.7f, 5);
        plot.Put(Furniture.Bench, 0.8f, 4.3f, 180, 0.8f);
    }

    public static void LeftCorner(Plot plot)
    {
        Terrace(plot, Railings);
        plot.Put(Chalkboard, -0.2f, -5.5f, 70);
        plot.Pot(-3.3f, -5.3f, Blossom);
        plot.Tree(2.4f, 4.8f, Golden, 0.8f);
    }

    public static void RightCorner(Plot plot)
    {
        Terrace(plot, Railings);
        Crates(plot, -2.9f, -5.3f, Yellow, Poppy, Violet);
        plot.Put(Bins, 0.2f, 4.8f);
        plot.Tree(2.4f, 4.8f, Green, 0.8f);
    }

    public static void Bakery(Plot plot)
    {
        plot.Building(-0.4f, 0.7f, 0.85f);
        // The bricks end at -2.6 and the hedge starts at -2.2, so the forecourt is open at the
        // sides as well.
        plot.Cover(Ground.Bricks, plot.Left, plot.Front, plot.Right, -2.6f);
        plot.EncloseBack(LowHedge, -2.2f);
        plot.Put(Furniture.Parasol, 4.4f, -4.5f, 0, 0.8f, Palette.Amber);
        Crates(plot, -3.5f, -4.4f, "#D9A25C", "#B9743C");
        plot.Put(Chalkboard, 1.3f, -5.3f, 60);
        plot.Pot(-5.2f, -5.2f, Green);
        plot.Put(Sacks, 4.4f, 4.3f);
    }

    public static void Cafe(Plot plot)
    {
        plot.Building(-0.9f, 0.9f, 0.85f);
        // Reaches back to 2.5, beside the house, so the pot at z = -0.5 still stands on paving.
        // The hedge from -2.6 therefore runs along the paving for a good part of its way.
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, 2.5f);
        plot.EncloseBack(LowHedge, -2.6f);
        plot.Put(Furniture.Parasol, 4.3f, -4.3f, 0, 0.85f, Palette.Red);
        plot.Flowers(-5.7f, -5.7f, -2.2f, -5, Poppy, Pink, White);
        plot.Put(Chalkboard, 1, -5.3f, 60);
        plot.Pot(4.5f, -0.5f, Blossom);
        plot.Tree(4.6f, 4.2f, Green);
    }

    public static void Kiosk(Plot plot)
    {
        plot.Building(-1, 0.8f, 0.95f);
        plot.Cover(Ground.Flagstones);
        // The one border here, 7 long behind the kiosk; the other three sides can be walked
        // across.
        plot.Line(LowHedge, -3.5f, 3.6f, 3.5f, 3.6f);
        plot.Put(Furniture.Parasol, 2.4f, -2.2f, 0, 0.85f, Palette.Red);
        plot.Put(Chalkboard, -2.8f, -2.8f, 30);
        plot.Put(Furniture.Bench, 3.1f, 1.6f, 90, 0.85f);
        plot.Pot(-3.3f, -1.4f, Blossom);
    }

    public static void Bandstand(Plot plot)
    {
        plot.Building(0, 0.2f, 0.85f);
        // Shares its centre with the bandstand, so both must move together.
        plot.Circle(Ground.Sand, 0, 0.2f, 3.6f);
        plot.Path(Ground.Flagstones, 0, -2.5f, 2);
        foreach (var side in new[] { -1, 1 })
        {
            // The offset of 1.2 is added after the mirroring, which keeps the smaller x first on
            // both sides: -3.8 to -1.4 and 1.4 to 3.8. Multiplying the finished ends by side would
            // swap them on the left.
            plot.Flowers(side * 2.6f - 1.2f, -3.85f, side * 2.6f + 1.2f, -3.15f, Poppy, Yellow);
            plot.Shrub(side * 3.15f, 3.15f, Blossom, 0.8f);
        }
    }

    public static void Carousel(Plot plot)
    {
        plot.Building(0, 0.2f, 0.88f);
        plot.Cover(Ground.Bricks);
        foreach (var side in new[] { -1, 1 })
        {
            // Both calls run for either side, which makes four pots, one towards each corner.
            plot.Pot(side * 3.3f, -3.3f, Blossom);
            plot.Pot(side * 3.3f, 3.4f, Green);
        }
    }

    public static void MarketHall(Plot plot)
    {
        plot.Building(0, 1.4f, 0.85f);
        plot.Cover(Ground.Cobbles);
        // Stall needs its goods as well as the bench, so a lambda binds them and leaves Put a
        // model that takes the bench. The last colour is an argument of Put, apart from the goods.
        plot.Put(bench => Stall(bench, Poppy, Yellow, Green.Top), -5, -4.5f, 0, 0.95f, Palette.Teal);
        plot.Put(bench => Stall(bench, Pink, White, Violet), 5, -4.5f, 0, 0.95f, Palette.Amber);
        Crates(plot, -2.6f, -4.4f, "#E58F3F", Green.Top);
        plot.Put(Sacks, 6.8f, 0);
        plot.Put(Barrel, -6.8f, 0);
        plot.Put(Barrel, -6.9f, 1);
        plot.Pot(7, 5, Green);
        plot.Pot(-7, 5, Green);
    }

    public static void Cinema(Plot plot)
    {
        plot.Building(0, 1, 0.9f);
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, -3.4f);
        // Lies within the flagstones, which reach further back to -3.4. The pots at 2.4 stand 0.8
        // outside the edge of this 3.2 wide carpet.
        plot.Path(Ground.Carpet, 0, -4.4f, 3.2f);
        plot.EncloseBack(Hedge, -3);
        foreach (var side in new[] { -1, 1 })
        {
            plot.Put(Furniture.Lamp, side * 5.2f, -7.2f, 0, 0.85f);
            plot.Pot(side * 2.4f, -7.2f, Green);
            plot.Cypress(side * 4.6f, 6.8f, 6);
        }
        // Outside the loop, as it stands on the middle line and would otherwise be placed twice.
        plot.Put(Bins, 0, 6.7f);
    }

    public static void Hotel(Plot plot)
    {
        plot.Building(0, 0.7f, 0.84f);
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, -3);
        plot.Path(Ground.Carpet, 0, -3.4f, 2);
        plot.EncloseBack(LowHedge, -2.6f);
        // Luggage on the right and flowers on the left fill the two halves of the forecourt, while
        // the loop below mirrors pots and lamps.
        plot.Put(Luggage, 3, -4.3f, 20);
        plot.Flowers(-4.4f, -5.6f, -2.5f, -4.4f, Poppy, White);
        foreach (var side in new[] { -1, 1 })
        {
            plot.Pot(side * 1.7f, -5.3f, Green);
            plot.Put(Furniture.Lamp, side * 5.3f, -5.3f, 0, 0.8f);
        }
    }

    public static void Library(Plot plot)
    {
        plot.Building(0, 1.8f, 0.85f);
        // Starts at z = -5.8, exactly where the path ends, so the two patches of flagstones join
        // without a gap.
        plot.Cover(Ground.Flagstones, -4.4f, -5.8f, 4.4f, -3);
        plot.Path(Ground.Flagstones, 0, -5.8f, 3.4f);
        plot.Enclose(LowHedge, LowHedge, 0, 4);
        foreach (var side in new[] { -1, 1 })
        {
            // The beds begin 2.2 from the middle, just clear of the gate, whose opening of 4
            // reaches to 2.
            plot.Flowers(side * 3.2f - 1, -7, side * 3.2f + 1, -6.3f, Violet, White);
            plot.Cypress(side * 4.8f, -6.2f);
        }
        plot.Tree(4.5f, 6.8f, Golden, 0.85f);
        plot.Put(Furniture.Bench, -1.5f, 6.7f, 180, 0.85f);
    }

    public static void School(Plot plot)
    {
        plot.Building(0, 1.3f, 0.82f);
        // The playground: swing and slide both stand inside this rectangle, so shrinking it leaves
        // them on bare ground.
        plot.Cover(Ground.Sand, -7.4f, -5.5f, 7.4f, -2);
        plot.Path(Ground.Flagstones, 0, -3.6f, 2.4f);
        plot.Enclose(WhiteRails, LowHedge, 0, 2.8f);
        plot.Put(Swing, -4.4f, -3.9f, 0, 1, Palette.Red);
        plot.Put(Slide, 4.7f, -4.1f, 90, 0.95f, Palette.Blue);
        plot.Cypress(-6.8f, 4.9f, 5);
        plot.Cypress(6.8f, 4.9f, 5);
    }

    public static void FireStation(Plot plot)
    {
        plot.Building(-0.8f, 0.9f, 0.85f);
        plot.Cover(Ground.Cobbles, -6.6f, plot.Front, 4.6f, -2.8f);
        // Continues the forecourt as an L: it begins at -2.8, where the first patch ends, and
        // keeps the same right edge at 4.6 to lead back beside the building.
        plot.Cover(Ground.Cobbles, 2.3f, -2.8f, 4.6f, 0.8f);
        plot.EncloseBack(BrickWall, -3);
        plot.Put(Vehicles.Van, -3.2f, -4.7f, 90, 0.8f, Palette.Red);
        plot.Put(Hydrant, 5.3f, -5.2f);
        plot.Flowers(5, -4.2f, 7, -3.5f, Poppy, Yellow);
        plot.Tree(6.2f, -0.8f, Green);
        plot.Shrub(6.2f, 4.5f, Green);
    }

    public static void Station(Plot plot)
    {
        plot.Building(0, 0.7f, 0.92f);
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, -1);
        plot.EncloseBack(WhiteRails, -0.8f);
        plot.Put(Luggage, 2.6f, -4.9f, 15);
        plot.Put(Furniture.Bench, -3.6f, -4.8f, 0, 0.9f);
        plot.Flowers(4.6f, -5.6f, 7.6f, -4.9f, Poppy, Yellow);
        foreach (var side in new[] { -1, 1 })
        {
            plot.Put(Furniture.Lamp, side * 9, -5, 0, 0.85f);
            plot.Shrub(side * 8.6f, 4.4f, Green, 0.9f);
        }
        // On the right side alone, hence outside the loop.
        plot.Cypress(8.7f, 1, 5);
    }

    public static void TownHall(Plot plot)
    {
        plot.Building(0, 2.2f, 0.9f);
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, -1.8f);
        // Runs over ground already covered by the flagstones, which go on to -1.8.
        plot.Path(Ground.Bricks, 0, -4.6f, 3.6f);
        plot.EncloseBack(LowHedge, -1.4f);
        // Statue and fountain balance each other at -5.2 and 5.2. They are different models, so
        // they are placed singly and not in the loop.
        plot.Put(Statue, -5.2f, -5, 0, 0.95f);
        plot.Put(Furniture.Fountain, 5.2f, -5, 0, 0.55f);
        foreach (var side in new[] { -1, 1 })
        {
            plot.Pot(side * 2.5f, -7.2f, Blossom);
            plot.Pot(side * 7.2f, -7.2f, Green);
        }
    }

    public static void Church(Plot plot)
    {
        plot.Building(0, 1.2f, 0.85f);
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, -4.2f);
        plot.EncloseBack(StoneWall, -4);
        foreach (var side in new[] { -1, 1 })
        {
            // The angle is mirrored along with x, 90 and -90, so the two benches face opposite
            // ways.
            plot.Put(Furniture.Bench, side * 5, -7.6f, side * 90, 0.9f);
            plot.Pot(side * 2.2f, -9.2f, Blossom);
            plot.Cypress(side * 4.8f, 8.6f, 5.5f);
            // Three graves on either side at z = -0.5, 2.8 and 6.1, with a cross in the middle and
            // headstones before and after it.
            for (var i = 0; i < 3; i++)
                plot.Put(i == 1 ? Cross : Headstone, side * 4.75f, -0.5f + i * 3.3f);
        }
        plot.Tree(-4.4f, -4.6f, Golden);
        plot.Flowers(2.8f, -5.4f, 5.4f, -4.4f, White, Violet);
    }

    // Terraces keep their full width, so that a row stands wall to wall.
    private static void Terrace(Plot plot, Border yard)
    {
        // Scales the axes apart: the width goes slightly over 1 so that no slit shows between
        // neighbours, while height and depth shrink to leave room for the forecourt and the yard.
        plot.Building(0, -0.35f, new Vector3(1.02f, 0.9f, 0.82f));
        plot.Cover(Ground.Flagstones, plot.Left, plot.Front, plot.Right, -4);
        // Starts at 3.9, behind the house, so no border runs along the walls shared with
        // neighbours.
        plot.EncloseBack(yard, 3.9f);
    }

    private static void Crates(Plot plot, float x, float z, params ReadOnlySpan<Color> goods)
    {
        // One crate per colour, from x to the right in steps of 1.05, and nothing for an empty
        // list. The small random turn is drawn anew for each, so the row looks set down by hand.
        for (var i = 0; i < goods.Length; i++)
            plot.Put(Crate, x + i * 1.05f, z, plot.Bench.Random.Between(-8, 8), 1, goods[i]);
    }
}
