/*
 * Lists the recipes for the models, each joining a folder and a name to the steps that shape it
 * and, for many, to its paint. Recipes chains the groups, and small helpers turn table lines into
 * recipes, so that name prefixes, paint and alignment are set in one place. Two groups depend on
 * others by name: plots look up their house, and autumn plants are picked from the trees and
 * plants, so a rename there breaks them. No model is built here, since the steps are only stored
 * as delegates. Nothing is cached: a group is built anew whenever its property is read.
 */
using Korvex.ModelMaker.Buildings;
using Korvex.ModelMaker.Farm;
using Korvex.ModelMaker.Meshes;
using Korvex.ModelMaker.Nature;
using Korvex.ModelMaker.Plots;
using Korvex.ModelMaker.Street;
using Korvex.ModelMaker.Workshop;
using static Korvex.ModelMaker.Workshop.Palette;

namespace Korvex.ModelMaker;

/// <summary>All models. The names are the addresses that the game's assets refer to.</summary>
public static class Catalogue
{
    /// <summary>
    /// Reading this property builds the groups at once, and Concat then chains them in this order.
    /// The autumn query is the exception: it runs while the sequence is enumerated, and again on a
    /// second enumeration. A plot without its house therefore fails on the read itself, but an
    /// autumn name without its plant fails partway through the enumeration. Keep the result in a
    /// list if it is needed more than once, because another read creates new Recipe objects.
    /// </summary>
    public static IEnumerable<Recipe> Recipes =>
        Houses.Concat(Plots).Concat(Trees).Concat(Plants).Concat(AutumnPlants).Concat(Fencing).Concat(Tools)
            .Concat(StreetThings).Concat(FarmThings).Concat(WaterThings);

    /// <summary>A name ending in 2 is the same house in other colours.</summary>
    private static IEnumerable<Recipe> Houses =>
    [
        House("Cottage", Cottage.WithDormers, Butter, Petrol, Red),
        House("Cottage2", Cottage.WithDormers, Peach, Burgundy, Teal),
        House("PorchCottage", Cottage.WithPorch, Rose, Straw, Blue),
        House("FamilyHome", FamilyHome.Build, Chalk, Terracotta, Blue),
        House("FamilyHome2", FamilyHome.Build, Sage, Slate, Red),
        House("Villa", Villa.Build, Cream, Burgundy, Teal),
        House("TownHouse", TownHouse.WithDormer, Mist, Slate, Red),
        House("TownHouse2", TownHouse.CornerWithDormer, Rose, Burgundy, Teal),
        House("GabledHouse", TownHouse.WithGable, Cream, Terracotta, Teal),
        House("GabledHouse2", TownHouse.WithGable, Mist, Apricot, Blue),
        House("SteppedHouse", TownHouse.WithSteps, Butter, Burgundy, Blue),
        House("CornerShop", TownHouse.CornerShop, Rose, Petrol, Amber),
        House("TallHouse", TownHouse.Tall, Sage, Slate, Teal),
        House("Church", Church.Build, Chalk, Petrol, Teal),
        House("Windmill", Windmill.Build, Chalk, Terracotta, Red),
        House("Barn", Barn.Build, BarnRed, Weathered, Red),
        House("Greenhouse", Greenhouse.Build, Chalk, Terracotta, Teal),
        House("Bungalow", Bungalow.Build, Peach, Slate, Teal),
        House("TimberHouse", TimberHouse.Build, Chalk, Burgundy, Moss),
        House("ThatchedCottage", ThatchedCottage.Build, Chalk, Straw, Blue),
        House("LogCabin", LogCabin.Build, "#B98358", Petrol, Red),
        House("TowerHouse", TowerHouse.Build, Mist, Terracotta, Amber),
        House("RowHouses", RowHouses.Build, Peach, Burgundy, Red),
        House("ApartmentHouse", ApartmentHouse.Build, Cream, Slate, Teal),
        House("BeachHut", BeachHut.Build, Chalk, Petrol, Red),
        House("Bakery", Bakery.Build, Butter, Terracotta, "#B9743C"),
        House("Cafe", Cafe.Build, Sage, Burgundy, Teal),
        House("TownHall", TownHall.Build, Cream, Petrol, Red),
        House("School", School.Build, "#D99B80", Slate, Teal),
        House("FireStation", FireStation.Build, Chalk, Terracotta, Red),
        House("Library", Library.Build, Chalk, Slate, Blue),
        House("Hotel", Hotel.Build, Peach, Petrol, Red),
        House("Station", Station.Build, Butter, Burgundy, Teal),
        House("Cinema", Cinema.Build, Mist, Slate, Red),
        House("MarketHall", MarketHall.Build, Chalk, Terracotta, Red),
        House("Bandstand", Bandstand.Build, Chalk, Petrol, Teal),
        House("Kiosk", Kiosk.Build, Butter, Petrol, Teal),
        House("Carousel", Carousel.Build, Cream, Terracotta, Red),
        House("Lighthouse", Lighthouse.Build, Chalk, Slate, Red),
        House("Watermill", Watermill.Build, Chalk, Apricot, Teal),
        House("Silos", Silos.Build, BarnRed, Slate, Red),
        House("Chapel", Chapel.Build, Chalk, Apricot, Blue),
        House("WaterTower", WaterTower.Build, "#D9A184", Petrol, Sage),
        House("Boathouse", Boathouse.Build, "#A9C2BE", Weathered, Red),
        House("CastleTower", CastleTower.Build, "#D6C9B4", Slate, Red),
    ];

    /// <summary>What the player places: each house in its garden, and the small structures. Scenery uses the bare houses.</summary>
    private static IEnumerable<Recipe> Plots =>
    [
        HousePlot("Cottage", 3, 3, Gardens.Cottage),
        HousePlot("PorchCottage", 3, 3, Gardens.PorchCottage),
        HousePlot("FamilyHome", 3, 3, Gardens.FamilyHome),
        HousePlot("Villa", 3, 3, Gardens.Villa),
        HousePlot("Bungalow", 4, 3, Gardens.Bungalow),
        HousePlot("TimberHouse", 3, 3, Gardens.TimberHouse),
        HousePlot("ThatchedCottage", 3, 3, Gardens.ThatchedCottage),
        HousePlot("LogCabin", 3, 3, Gardens.LogCabin),
        HousePlot("TowerHouse", 3, 3, Gardens.TowerHouse),
        HousePlot("RowHouses", 4, 3, Gardens.RowHouses),
        HousePlot("ApartmentHouse", 3, 3, Gardens.ApartmentHouse),
        HousePlot("BeachHut", 2, 2, Gardens.BeachHut),
        HousePlot("Cottage2", 3, 3, Gardens.GardenersCottage),
        HousePlot("FamilyHome2", 3, 3, Gardens.DoctorsHouse),
        HousePlot("TownHouse", 2, 3, Forecourts.Greengrocer),
        HousePlot("GabledHouse", 2, 3, Forecourts.Florist),
        HousePlot("GabledHouse2", 2, 3, Forecourts.Chandler),
        HousePlot("TownHouse2", 2, 3, Forecourts.LeftCorner),
        HousePlot("CornerShop", 2, 3, Forecourts.RightCorner),
        HousePlot("SteppedHouse", 2, 3, Forecourts.SteppedHouse),
        HousePlot("TallHouse", 2, 3, Forecourts.TallHouse),
        HousePlot("Bakery", 3, 3, Forecourts.Bakery),
        HousePlot("Cafe", 3, 3, Forecourts.Cafe),
        HousePlot("Kiosk", 2, 2, Forecourts.Kiosk),
        HousePlot("Bandstand", 2, 2, Forecourts.Bandstand),
        HousePlot("Carousel", 2, 2, Forecourts.Carousel),
        HousePlot("MarketHall", 4, 3, Forecourts.MarketHall),
        HousePlot("Cinema", 3, 4, Forecourts.Cinema),
        HousePlot("Hotel", 3, 3, Forecourts.Hotel),
        HousePlot("Library", 3, 4, Forecourts.Library),
        HousePlot("School", 4, 3, Forecourts.School),
        HousePlot("FireStation", 4, 3, Forecourts.FireStation),
        HousePlot("Station", 5, 3, Forecourts.Station),
        HousePlot("TownHall", 4, 4, Forecourts.TownHall),
        HousePlot("Church", 3, 5, Forecourts.Church),
        HousePlot("Barn", 3, 3, CountryYards.Barn),
        HousePlot("Silos", 3, 2, CountryYards.Silos),
        HousePlot("Greenhouse", 2, 2, CountryYards.Greenhouse),
        HousePlot("Windmill", 4, 3, CountryYards.Windmill),
        HousePlot("Watermill", 3, 3, CountryYards.Watermill),
        HousePlot("WaterTower", 2, 2, CountryYards.WaterTower),
        HousePlot("Boathouse", 2, 3, CountryYards.Boathouse),
        HousePlot("Chapel", 2, 3, CountryYards.Chapel),
        HousePlot("Lighthouse", 3, 2, CountryYards.Lighthouse),
        HousePlot("CastleTower", 3, 2, CountryYards.CastleTower),
        SmallPlot("Bench", SmallPlots.Bench),
        SmallPlot("Fountain", SmallPlots.Fountain),
        SmallPlot("FruitStall", SmallPlots.FruitStall),
        SmallPlot("FlowerStall", SmallPlots.FlowerStall),
        SmallPlot("Playground", SmallPlots.Playground),
        SmallPlot("Well", SmallPlots.Well),
        SmallPlot("BusStop", SmallPlots.BusStop),
        SmallPlot("FlowerBed", SmallPlots.FlowerBed),
        SmallPlot("Statue", SmallPlots.Statue),
        SmallPlot("Parasol", SmallPlots.Parasol),
        SmallPlot("StreetLamp", SmallPlots.StreetLamp),
        SmallPlot("DuckPond", SmallPlots.DuckPond),
        SmallPlot("VegetablePatch", SmallPlots.VegetablePatch),
    ];

    /// <summary>
    /// The number is how many variants to make, and it also decides the names: 3 gives Tree_Oak1,
    /// Tree_Oak2 and Tree_Oak3, but 1 gives plain Tree_Willow. Raising a count from 1 to 2 thus
    /// removes the bare name and adds two numbered ones, which breaks references to the old
    /// address. The autumn list names some of these trees, so Oak, Maple, Birch, Poplar and Linden
    /// must each keep a count of at least 2.
    /// </summary>
    private static IEnumerable<Recipe> Trees =>
    [
        .. Variants("Trees", "Tree_Oak", 3, LeafTrees.Oak),
        .. Variants("Trees", "Tree_Maple", 2, LeafTrees.Maple),
        .. Variants("Trees", "Tree_Birch", 2, LeafTrees.Birch),
        .. Variants("Trees", "Tree_Poplar", 2, LeafTrees.Poplar),
        .. Variants("Trees", "Tree_Linden", 2, LeafTrees.Linden),
        .. Variants("Trees", "Tree_Cherry", 2, LeafTrees.Cherry),
        .. Variants("Trees", "Tree_Apple", 2, LeafTrees.AppleTree),
        .. Variants("Trees", "Tree_Willow", 1, LeafTrees.Willow),
        .. Variants("Trees", "Tree_GoldenElm", 1, LeafTrees.GoldenElm),
        .. Variants("Trees", "Tree_Sapling", 1, LeafTrees.Sapling),
        .. Variants("Trees", "Tree_Ball", 1, LeafTrees.BallTree),
        .. Variants("Trees", "Tree_Fir", 3, NeedleTrees.Fir),
        .. Variants("Trees", "Tree_Spruce", 2, NeedleTrees.Spruce),
        .. Variants("Trees", "Tree_YoungFir", 1, NeedleTrees.YoungFir),
        .. Variants("Trees", "Tree_Cypress", 1, NeedleTrees.Cypress),
        .. Variants("Trees", "Tree_UmbrellaPine", 1, NeedleTrees.UmbrellaPine),
    ];

    /// <summary>
    /// Three kinds of line meet here. Variants repeats the same steps under numbered names,
    /// Accented gives shared steps a colour of their own, and a plain new makes a single model with
    /// no paint stated. Flowers, Cushion and Lupins are each written once and differ between lines
    /// only in accent, so another colour needs just another line with a new name. The autumn list
    /// relies on Plant_Bush2, Plant_Bush3 and Plant_Grass1: Bush needs a count of at least 3 and
    /// Grass at least 2.
    /// </summary>
    private static IEnumerable<Recipe> Plants =>
    [
        .. Variants("Plants", "Plant_Bush", 3, Bushes.Bush),
        .. Variants("Plants", "Plant_BlossomBush", 1, Bushes.BlossomBush),
        .. Variants("Plants", "Plant_Lavender", 1, Bushes.Lavender),
        .. Variants("Plants", "Plant_Grass", 3, GroundPlants.GrassTuft),
        .. Variants("Plants", "Plant_Reeds", 2, GroundPlants.Reeds),
        new("Plants", "Plant_WaterLilies", GroundPlants.WaterLilies),
        new("Plants", "Plant_Sunflowers", GroundPlants.Sunflowers),
        new("Plants", "Plant_Mushrooms", GroundPlants.Mushrooms),
        Accented("Plants", "Plant_FlowersWhite", GroundPlants.Flowers, Color.White),
        Accented("Plants", "Plant_FlowersYellow", GroundPlants.Flowers, "#FFD766"),
        Accented("Plants", "Plant_FlowersRed", GroundPlants.Flowers, "#F58F86"),
        Accented("Plants", "Plant_FlowersPink", GroundPlants.Flowers, "#F9B6C8"),
        Accented("Plants", "Plant_FlowersBlue", GroundPlants.Flowers, "#9DB4E8"),
        Accented("Plants", "Plant_CushionWhite", FlowerClumps.Cushion, "#FFF8EA"),
        Accented("Plants", "Plant_CushionYellow", FlowerClumps.Cushion, "#FFD04F"),
        Accented("Plants", "Plant_CushionRed", FlowerClumps.Cushion, "#EE6A58"),
        Accented("Plants", "Plant_CushionPink", FlowerClumps.Cushion, "#F7A3BD"),
        Accented("Plants", "Plant_LupinsBlue", FlowerClumps.Lupins, "#8F9BE6"),
        Accented("Plants", "Plant_LupinsPink", FlowerClumps.Lupins, "#E58BC0"),
        .. Variants("Plants", "Plant_Boulder", 2, Stones.Boulder),
        .. Variants("Plants", "Plant_Rocks", 2, Stones.Rocks),
        .. Variants("Plants", "Plant_Stump", 1, Stones.Stump),
        new("Plants", "Plant_Logs", Stones.Logs),
    ];

    /// <summary>The plants that an autumn land uses.</summary>
    private static IEnumerable<Recipe> AutumnPlants =>
        from name in new[]
        {
            "Tree_Oak1", "Tree_Oak2", "Tree_Maple1", "Tree_Maple2", "Tree_Birch1", "Tree_Poplar1", "Tree_Poplar2", "Tree_Linden1",
            "Plant_Bush2", "Plant_Bush3", "Plant_Grass1",
        }
        select Trees.Concat(Plants).Single(plant => plant.Name == name).In(Season.Autumn);

    /// <summary>
    /// These recipes state no paint, so their steps can't count on colours chosen in this table.
    /// The picket section comes from BuildTools, not from Fences, yet shares the folder and the
    /// prefix because those are set by the line and not by the class that holds the steps.
    /// </summary>
    private static IEnumerable<Recipe> Fencing =>
    [
        new("Fences", "Fence_PicketPiece", Fences.PicketPiece),
        new("Fences", "Fence_PicketPieceFar", Fences.PicketPieceFar),
        new("Fences", "Fence_PicketPost", Fences.PicketPost),
        new("Fences", "Fence_PicketSection", BuildTools.FenceSection),
        new("Fences", "Fence_RailPiece", Fences.RailPiece),
        new("Fences", "Fence_RailPost", Fences.RailPost),
        new("Fences", "Fence_RailPostFar", Fences.RailPostFar),
        new("Fences", "Fence_IronPiece", Fences.IronPiece),
        new("Fences", "Fence_IronPost", Fences.IronPost),
    ];

    /// <summary>
    /// Only the bulldozer and the footpath piece get an accent here; the other lines pass no paint.
    /// To let one of those take a colour from this table, change its line to Accented as well as
    /// its steps.
    /// </summary>
    private static IEnumerable<Recipe> Tools =>
    [
        new("Tools", "Tool_BrushDisc", BuildTools.BrushDisc),
        Accented("Tools", "Tool_Bulldozer", BuildTools.Bulldozer, "#F2B63E"),
        new("Tools", "Tool_RoadSample", BuildTools.RoadSample),
        new("Tools", "Tool_StreetPiece", RoadPieces.Street),
        new("Tools", "Tool_LanePiece", RoadPieces.Lane),
        Accented("Tools", "Tool_FootpathPiece", RoadPieces.Footpath, "#FFD04F"),
    ];

    /// <summary>
    /// One set of steps serves several lines where only the accent differs, as with three parasols
    /// and four cars, so a change to Vehicles.Car alters all four. The colour is part of the name
    /// to keep the addresses distinct. A bench, a fountain, a flower bed and a bus stop also exist
    /// as small plots, but those are separate recipes with the prefix Plot_, so changing a line
    /// here leaves the plot's line as it was.
    /// </summary>
    private static IEnumerable<Recipe> StreetThings =>
    [
        new("Street", "Street_Lamp", Furniture.Lamp),
        new("Street", "Street_Bench", Furniture.Bench),
        new("Street", "Street_Fountain", Furniture.Fountain),
        new("Street", "Street_FlowerBed", Furniture.FlowerBed),
        new("Street", "Street_Planter", Furniture.Planter),
        new("Street", "Street_Laundry", Furniture.Laundry),
        Accented("Street", "Street_LetterBox", Furniture.LetterBox, Red),
        Accented("Street", "Street_BusStop", Furniture.BusStop, Teal),
        Accented("Street", "Street_ParasolRed", Furniture.Parasol, Red),
        Accented("Street", "Street_ParasolYellow", Furniture.Parasol, Amber),
        Accented("Street", "Street_ParasolTeal", Furniture.Parasol, Teal),
        Accented("Street", "Street_CarYellow", Vehicles.Car, "#F2C14E"),
        Accented("Street", "Street_CarBlue", Vehicles.Car, "#7FB0B5"),
        Accented("Street", "Street_CarWhite", Vehicles.Car, "#F7F1E4"),
        Accented("Street", "Street_CarRed", Vehicles.Car, "#D9604F"),
        Accented("Street", "Street_Van", Vehicles.Van, "#8FB8A0"),
        Accented("Street", "Street_Bus", Vehicles.Bus, "#D9604F"),
    ];

    /// <summary>
    /// The Farmland steps choose their colours themselves and read no paint, so giving these lines
    /// an accent would change nothing. The tractor is built by Vehicles and gets its colour here.
    /// </summary>
    private static IEnumerable<Recipe> FarmThings =>
    [
        new("Farm", "Farm_VegetableField", Farmland.VegetableField),
        new("Farm", "Farm_WheatField", Farmland.WheatField),
        new("Farm", "Farm_HayBale", Farmland.HayBale),
        new("Farm", "Farm_HayStack", Farmland.HayStack),
        new("Farm", "Farm_Sheep", Farmland.Sheep),
        new("Farm", "Farm_Cow", Farmland.Cow),
        new("Farm", "Farm_Scarecrow", Farmland.Scarecrow),
        Accented("Farm", "Farm_Tractor", Vehicles.Tractor, "#5E9A6B"),
    ];

    /// <summary>
    /// Numbers in these names are written by hand and don't come from Variants. Water_SailingBoat,
    /// Water_SailingBoat2 and Water_SailingBoat3 share their steps and differ in accent, and the
    /// first keeps its bare name. Replacing them with Variants would rename the first to
    /// Water_SailingBoat1 and lose the three colours, since Variants passes no paint.
    /// </summary>
    private static IEnumerable<Recipe> WaterThings =>
    [
        Accented("Water", "Water_RowingBoat", Boats.RowingBoat, Teal),
        Accented("Water", "Water_SailingBoat", Boats.SailingBoat, "#F2786B"),
        Accented("Water", "Water_SailingBoat2", Boats.SailingBoat, "#F0B94F"),
        Accented("Water", "Water_SailingBoat3", Boats.SailingBoat, Teal),
        Accented("Water", "Water_FishingBoat", Boats.FishingBoat, Blue),
        Accented("Water", "Water_FishingBoat2", Boats.FishingBoat, Red),
        Accented("Water", "Water_Ferry", Boats.Ferry, Red),
        Accented("Water", "Water_Buoy", HarbourProps.Buoy, Red),
        new("Water", "Water_Ducks", HarbourProps.Ducks),
        new("Water", "Water_Gulls", HarbourProps.Gulls),
        new("Water", "Water_Cargo", HarbourProps.Cargo),
        Accented("Water", "Water_Crane", HarbourProps.Crane, Amber),
        Accented("Water", "Water_SunChairRed", HarbourProps.SunChair, Red),
        Accented("Water", "Water_SunChairTeal", HarbourProps.SunChair, Teal),
        new("Water", "Water_CliffStairs", HarbourProps.CliffStairs),
        new("Water", "Water_Pier", Boats.Pier),
    ];

    /// <summary>
    /// Adds the prefix, so "Cottage" becomes House_Cottage, the form in which HousePlot later
    /// searches for it. The three colours go into the paint in the order wall, roof, accent; all
    /// have the same type, so the compiler won't notice if two are swapped. A hex string is
    /// accepted too, because Color converts from it: "#B98358" becomes 185, 131 and 88, each
    /// divided by 255.
    /// </summary>
    private static Recipe House(string name, Action<Workbench> steps, Color wall, Color roof, Color accent) =>
        new("Houses", $"House_{name}", steps, Paint: new HousePaint(wall, roof, accent)) { Alignment = Alignment.Building };

    /// <summary>
    /// Makes the recipe for a house standing on its plot. It takes the steps and paint from the
    /// matching line in Houses, so a house is described once and its plot follows any change of
    /// shape or colour. For example, "Cottage2" finds House_Cottage2 and yields Plot_Cottage2 with
    /// Cottage.WithDormers in Peach, Burgundy and Teal. The size is in tiles, width before length,
    /// and is given here because the house line doesn't hold it.
    /// </summary>
    private static Recipe HousePlot(string name, int tilesWide, int tilesLong, Action<Plot> layout)
    {
        // The list pattern matches exactly one element, so both a missing house and a duplicate
        // name end in the exception, and house is certain to be set below. The search compares the
        // full prefixed name, with case. Reading Houses builds the whole house list again for each
        // plot, which costs a little time but means that the order of the two properties doesn't
        // matter.
        if (Houses.Where(recipe => recipe.Name == $"House_{name}").ToList() is not [var house])
            throw new InvalidDataException($"The plot '{name}' needs exactly one House line of the same name in tools/ModelMaker/Catalogue.cs.");
        // The lambda runs only when the recipe's steps are carried out, and each run wraps the
        // given bench in a new Plot. The layout receives the house's steps through that Plot and
        // not as a finished model. Passing on house.Paint keeps the plot's colours equal to those
        // of the bare house.
        return new("Plots", $"Plot_{name}", bench => layout(new Plot(bench, tilesWide, tilesLong, house.Steps)), Paint: house.Paint)
        {
            // The house's own alignment isn't carried over: the bare model uses
            // Alignment.Building, while the same house with its plot uses Alignment.Plot.
            Alignment = Alignment.Plot,
        };
    }

    /// <summary>
    /// A plot of one tile by one, with no house steps handed to the Plot, so its layout must supply
    /// everything itself. "Bench" becomes Plot_Bench, and no House line is looked up. Accented
    /// supplies the paint with a red accent but sets no alignment, which is why the copy made by
    /// "with" adds it.
    /// </summary>
    private static Recipe SmallPlot(string name, Action<Plot> layout) =>
        Accented("Plots", $"Plot_{name}", bench => layout(new Plot(bench, 1, 1)), Red) with { Alignment = Alignment.Plot };

    /// <summary>
    /// HousePaint needs three colours, but these models are told apart by one, so wall and roof are
    /// fixed at Cream and Terracotta. Steps that use the wall or roof colour therefore get the same
    /// two in every recipe made here. The name is used as given, without a prefix, so callers must
    /// write it in full.
    /// </summary>
    private static Recipe Accented(string folder, string name, Action<Workbench> steps, Color accent) =>
        new(folder, name, steps, Paint: new HousePaint(Cream, Terracotta, accent));

    /// <summary>Variants that differ only in their random seed, numbered from 1 unless there is only one.</summary>
    private static IEnumerable<Recipe> Variants(string folder, string name, int count, Action<Workbench> steps) =>
        from number in Enumerable.Range(1, count)
        select new Recipe(folder, count > 1 ? name + number : name, steps);
}
