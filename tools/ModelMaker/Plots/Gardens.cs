/*
 * Lays out the gardens of homes, from cottages to a row of houses, a block of flats and a beach
 * hut. A method sets the building first, then path or ground, borders, flower beds, props and
 * trees, at fixed x and z with the street at the lower z. Path and gate are given the same x,
 * which must be changed in both places. Flower beds at the front are placed to stay clear of that
 * opening.
 */
using System.Numerics;
using Korvex.ModelMaker.Nature;
using Korvex.ModelMaker.Street;
using Korvex.ModelMaker.Workshop;
using static Korvex.ModelMaker.Plots.Borders;
using static Korvex.ModelMaker.Plots.Planting;
using static Korvex.ModelMaker.Plots.YardProps;

namespace Korvex.ModelMaker.Plots;

/// <summary>The gardens of detached homes.</summary>
public static class Gardens
{
    /// <summary>
    /// Shrinks the house to leave room for a garden. Homes that need another fit pass their own
    /// figure, such as 0.85 for TimberHouse.
    /// </summary>
    private const float Scale = 0.8f;

    public static void Cottage(Plot plot)
    {
        plot.Building(0.6f, 0.4f, Scale);
        plot.Path(Ground.Flagstones, 0.6f, -3);
        // With no width given the gate is 2 wide, so the opening goes from -0.4 to 1.6, between
        // the two flower beds.
        plot.Enclose(Pickets, LowHedge, 0.6f);
        plot.Flowers(-3.2f, -5.1f, -0.6f, -3.9f, Poppy, White, Yellow);
        plot.Flowers(1.8f, -5.1f, 4.8f, -3.9f, Pink, Violet);
        plot.Tree(-4.6f, -4, Green, 0.9f, Poppy);
        plot.Put(Furniture.Laundry, -4.5f, 2.6f, 90);
        plot.Shrub(4.3f, 4.7f, Blossom);
    }

    public static void GardenersCottage(Plot plot)
    {
        plot.Building(-0.7f, 0.5f, Scale);
        plot.Path(Ground.Sand, -0.7f, -3);
        plot.Enclose(Rails, Rails, -0.7f);
        plot.Vegetables(0.7f, -5.2f, 5.1f, -3.5f);
        plot.Flowers(-5.1f, -5.1f, -2, -3.9f, Yellow, Poppy);
        plot.Put(GroundPlants.Sunflowers, 4.7f, -2.2f);
        plot.Put(Beehive, 4.7f, 0);
        plot.Put(Beehive, 4.7f, 1.3f);
        plot.Tree(4.6f, 4.5f, Green, 0.95f);
        plot.Flowers(-5, 4.5f, -2.2f, 5.2f, Violet, White);
    }

    public static void PorchCottage(Plot plot)
    {
        plot.Building(-0.8f, 0.9f, Scale);
        plot.Path(Ground.Bricks, -0.8f, -3.5f);
        plot.Enclose(LowHedge, Pickets, -0.8f, 2.2f);
        plot.Flowers(-4.9f, -5.1f, -2, -4.4f, Violet, White);
        plot.Put(Furniture.LetterBox, 0.5f, -4.8f);
        plot.Tree(4.4f, -3.6f, Blossom);
        plot.Put(Swing, 4.4f, 2.6f, 90, 0.9f);
        plot.Shrub(-4.6f, 4.8f, Green);
    }

    public static void FamilyHome(Plot plot)
    {
        plot.Building(0, 0.8f, Scale);
        // The house is centred on 0, but path and gate lie at 1.3. The flower bed stops at x = 0
        // to leave the opening from 0.3 to 2.3 free.
        plot.Path(Ground.Flagstones, 1.3f, -2.5f);
        plot.Enclose(Pickets, Hedge, 1.3f);
        plot.Put(Swing, 3.8f, -4.2f, 0, 0.9f, Palette.Red);
        plot.Flowers(-4.6f, -5.3f, 0, -4.65f, Yellow, Poppy, White);
        plot.Shrub(-4.6f, -3.4f, Blossom);
        plot.Cypress(4.9f, 4.9f, 6);
        plot.Climber(-4.6f, 2.8f, 90, Pink, 4);
        plot.Put(Furniture.Laundry, 1.6f, 4.9f);
    }

    public static void DoctorsHouse(Plot plot)
    {
        plot.Building(0, 0.8f, Scale);
        plot.Path(Ground.Bricks, 1.3f, -2.5f);
        plot.Enclose(BrickWall, CopperHedge, 1.3f, 2.3f);
        plot.Tree(4.3f, -4.2f, Golden, 0.9f);
        plot.Flowers(-4.6f, -5.25f, -0.2f, -4.6f, White, Violet);
        plot.Cypress(-4.7f, -3.5f, 4);
        // The two climbers are mirrored about the middle and turned by 180, behind the house at z
        // = 4.1.
        foreach (var x in new[] { -1.4f, 1.4f })
            plot.Climber(x, 4.1f, 180, Poppy, 4);
    }

    public static void Villa(Plot plot)
    {
        plot.Building(0, 0.6f, Scale);
        plot.Path(Ground.Flagstones, 0, -3, 2.6f);
        plot.Enclose(Railings, Hedge, 0, 3);
        foreach (var side in new[] { -1, 1 })
        {
            plot.Cypress(side * 4.7f, -4.5f, 5);
            // The beds span 1.8 to 3.8 and -3.8 to -1.8, so they keep 0.3 away from the gate,
            // which opens 1.5 to either side.
            plot.Flowers(side * 2.8f - 1, -5, side * 2.8f + 1, -3.8f, Poppy, White);
            plot.Climber(side * 1.36f, 4.2f, 180, Pink, 3.6f);
        }
    }

    public static void Bungalow(Plot plot)
    {
        plot.Building(-1.7f, 0.1f, Scale);
        plot.Path(Ground.Flagstones, -1.4f, -3);
        plot.Cover(Ground.Cobbles, 4.2f, plot.Front, 7.1f, 1);
        // The x is the middle of the cobbled drive, halfway between 4.2 and 7.1.
        plot.Put(Vehicles.Car, 5.65f, -2.6f, 180, 0.85f, "#F2C14E");
        // Drawn by hand because Enclose leaves one opening and this front needs two. The gap from
        // -2.5 to -0.3 is centred on the path at -1.4, and the second hedge stops at 3.8, before
        // the drive.
        plot.Line(LowHedge, -7.6f, -5.6f, -2.5f, -5.6f);
        plot.Line(LowHedge, -0.3f, -5.6f, 3.8f, -5.6f);
        plot.EncloseBack(Boards, -5.2f);
        plot.Flowers(0, -5, 3.6f, -4.3f, Pink, Yellow);
        plot.Tree(5.8f, 3.8f, Green, 1.1f);
        plot.Shrub(-5.5f, 4.8f, Lilac);
        plot.Shrub(1.5f, 4.8f, Green);
    }

    public static void TimberHouse(Plot plot)
    {
        plot.Building(-0.8f, 0.3f, 0.85f);
        plot.Path(Ground.Cobbles, -0.8f, -3, 2);
        plot.Enclose(StoneWall, LowHedge, -0.8f, 2.6f);
        plot.Flowers(-5, -5.1f, -2.4f, -3.9f, Poppy, Pink);
        plot.Put(Furniture.Bench, 1.7f, -4.1f, 0, 0.8f);
        plot.Tree(4.5f, -4, Green, 0.95f, Yellow);
        plot.Vegetables(3.5f, 0, 5.1f, 4);
        plot.Put(Barrel, -0.8f, 4.5f);
    }

    public static void ThatchedCottage(Plot plot)
    {
        plot.Building(0, 0.5f, Scale);
        plot.Path(Ground.Sand, 0, -2.5f);
        plot.Enclose(StoneWall, StoneWall, 0, 2.3f);
        plot.Flowers(-5, -5.1f, -1.3f, -3.8f, Violet, Pink, White, Poppy);
        plot.Put(Birdbath, 2.1f, -4.3f);
        plot.Shrub(3.5f, -4.6f, Lilac, 0.65f);
        plot.Shrub(4.6f, -3.9f, Blossom, 0.85f);
        plot.Put(Beehive, 3.6f, 4.7f);
        plot.Put(GroundPlants.Sunflowers, 1, 4.7f, 180);
        plot.Tree(-4.7f, 4.7f, Green, 0.85f, Poppy);
    }

    public static void LogCabin(Plot plot)
    {
        plot.Building(-0.3f, 0, 0.82f);
        plot.Path(Ground.Dirt, -1.45f, -3);
        plot.Enclose(Rails, Rails, -1.45f, 2.2f);
        // Logs models its pile along z, so the turn of 90 lays it across the plot. At 0.65 the
        // logs of 2.6 come out 1.7 long.
        plot.Put(Stones.Logs, 1.6f, -4.5f, 90, 0.65f);
        plot.Put(Stones.Stump, -3.8f, -4.5f);
        // The last figure differs for all four firs, from 3.2 to 6.2, which keeps the group
        // uneven.
        plot.Fir(4.6f, -4.2f, 4.6f);
        plot.Fir(-4.6f, 4.6f, 6.2f);
        plot.Fir(4.6f, 4.6f, 5.4f);
        plot.Fir(2.4f, 4.8f, 3.2f);
    }

    public static void TowerHouse(Plot plot)
    {
        plot.Building(0.5f, 0.7f, Scale);
        plot.Path(Ground.Bricks, 1, -3.5f);
        plot.Enclose(Railings, LowHedge, 1, 2.2f);
        // This bed and the next end 0.2 from the gate, which opens from -0.1 to 2.1.
        plot.Flowers(-4.2f, -5.2f, -0.3f, -4.5f, Pink, White, Violet);
        plot.Flowers(2.3f, -5.2f, 5, -4.5f, Yellow, Pink);
        plot.Tree(-4.6f, 4.4f, Blossom);
        plot.Shrub(-4.5f, 0.8f, Lilac);
        plot.Cypress(4.7f, 4.8f);
    }

    public static void RowHouses(Plot plot)
    {
        const float HomeWidth = 4.68f;
        plot.Building(0, 0, new Vector3(0.9f, 0.85f, 0.8f));
        Border[] fronts = [Pickets, LowHedge, BrickWall];
        // One home per entry of fronts. The offset (home - 1) centres exactly three of them, at
        // -4.68, 0 and 4.68, so another entry would need a new offset.
        for (var home = 0; home < fronts.Length; home++)
        {
            var door = (home - 1) * HomeWidth - 1.08f;
            plot.Path(Ground.Flagstones, door, -3.2f, 1.4f);
            // The fence is 2.65 long, leaving about 2 of each home's 4.68 as an opening around the
            // next door. For the middle home, with its door at -1.08, it runs from -0.08 to 2.57.
            plot.Line(fronts[home], door + 1, -5.6f, door + 3.65f, -5.6f);
            // The two conditions give each home its own pair: Poppy and White, Yellow and Violet,
            // Poppy and Violet.
            plot.Flowers(door + 1.2f, -5, door + 3.4f, -4.3f, home == 1 ? Yellow : Poppy, home == 0 ? White : Violet);
        }
        plot.EncloseBack(LowHedge, -5.6f);
        plot.Put(Furniture.Laundry, -4.6f, 4.6f);
        plot.Vegetables(-1.6f, 4, 1.6f, 5.1f);
        plot.Tree(6.3f, 4.7f, Green);
    }

    public static void ApartmentHouse(Plot plot)
    {
        plot.Building(0, 0.4f, 0.82f);
        plot.Path(Ground.Flagstones, 0, -3.3f, 3);
        // The opening is 0.4 wider than the path, and the flower bed ends at -2, just outside it.
        plot.Enclose(LowHedge, LowHedge, 0, 3.4f);
        plot.Flowers(-5, -5, -2, -4.3f, Poppy, Yellow);
        plot.Put(Furniture.Bench, 3.2f, -4.4f, 0, 0.85f);
        plot.Put(Bins, 0, 4.75f);
        foreach (var x in new[] { -4.6f, 4.6f })
            plot.Cypress(x, 4.9f, 6);
    }

    public static void BeachHut(Plot plot)
    {
        plot.Building(-1.4f, 1.2f, 0.95f);
        // A round patch of sand about the middle of the plot takes the place of borders, with the
        // hut off centre. Parasol and chair stand on it, while the shrub, 4.46 from the middle, is
        // just outside its radius.
        plot.Circle(Ground.Sand, 0, 0, 3.95f);
        plot.Path(Ground.Deck, -1.4f, -2.4f, 1.4f);
        plot.Put(Furniture.Parasol, 2.3f, 1, 0, 0.85f, Palette.Amber);
        plot.Put(HarbourProps.SunChair, 1.5f, -1.9f, 15, 1, Palette.Teal);
        plot.Put(Lifebuoy, -3, -2.4f);
        plot.Shrub(3.1f, 3.2f, Golden, 0.6f);
    }
}
