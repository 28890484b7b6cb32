using Korvex.ModelMaker.Buildings;
using Korvex.ModelMaker.Workshop;
using static Korvex.ModelMaker.Workshop.Palette;

namespace Korvex.ModelMaker;

/// <summary>Every model of the town. The names are the addresses by which the game's assets find them.</summary>
public static class Catalogue
{
    public static IEnumerable<Recipe> Recipes => Houses;

    private static IEnumerable<Recipe> Houses =>
    [
        House("Cottage", Cottage.WithDormers, Butter, Petrol, Red),
        House("PorchCottage", Cottage.WithPorch, Rose, Straw, Blue),
        House("FamilyHome", FamilyHome.Build, Chalk, Terracotta, Blue),
        House("Villa", Villa.Build, Cream, Burgundy, Teal),
        House("TownHouse", TownHouse.WithDormer, Mist, Slate, Red),
        House("GabledHouse", TownHouse.WithGable, Cream, Terracotta, Teal),
        House("SteppedHouse", TownHouse.WithSteps, Butter, Burgundy, Blue),
        House("CornerShop", TownHouse.CornerShop, Rose, Petrol, Amber),
        House("TallHouse", TownHouse.Tall, Sage, Slate, Teal),
        House("Church", Church.Build, Chalk, Petrol, Teal),
        House("Windmill", Windmill.Build, Chalk, Terracotta, Red),
        House("Barn", Barn.Build, BarnRed, Weathered, Red),
        House("Greenhouse", Greenhouse.Build, Chalk, Terracotta, Teal),
    ];

    private static Recipe House(string name, Action<Workbench> steps, Meshes.Colour wall, Meshes.Colour roof, Meshes.Colour accent) =>
        new("Houses", $"House_{name}", steps, Paint: new HousePaint(wall, roof, accent));
}
