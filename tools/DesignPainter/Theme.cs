using System.Numerics;

namespace Korvex.DesignPainter;

/// <summary>The models and water features used by the designs for one challenge.</summary>
/// <param name="Pond">Centre of the pond, or null for none.</param>
/// <param name="HasHarbour">Water behind a quay along the front.</param>
internal sealed record Theme(string[] Houses, string[] Trees, string[] Extras, Vector2? Pond = null, bool HasHarbour = false)
{
    /// <summary>Keyed by the prefix of the image names.</summary>
    public static IReadOnlyDictionary<string, Theme> All { get; } = new Dictionary<string, Theme>
    {
        ["Meadow"] = new(
            ["Cottage", "FamilyHome", "TownHouse", "Bakery", "Barn", "Chapel"],
            ["Tree_Linden1", "Tree_Birch1", "Tree_Cherry1", "Tree_Oak2"], ["Street_Bench", "Street_Laundry", "Farm_Sheep"], new(-26, 22)),
        ["Harbour"] = new(
            ["BeachHut", "GabledHouse2", "Cafe", "Lighthouse", "TownHouse2", "Hotel", "Kiosk", "Cottage2", "CornerShop", "SteppedHouse"],
            ["Tree_UmbrellaPine", "Tree_Poplar1", "Tree_Ball"], ["Street_ParasolRed", "Street_ParasolTeal", "Street_Bench"], HasHarbour: true),
        ["Orchard"] = new(
            ["PorchCottage", "ThatchedCottage", "Barn", "Greenhouse", "Windmill", "TimberHouse", "Silos", "LogCabin", "Chapel"],
            ["Tree_Apple1", "Tree_Apple2", "Tree_Cherry1", "Tree_Cherry2"], ["Farm_HayBale", "Farm_Cow", "Farm_Tractor", "Farm_Scarecrow"], new(27, -23)),
        ["Valley"] = new(
            ["Bakery", "TownHouse", "Church", "TallHouse", "GabledHouse", "TownHall", "RowHouses", "School", "CornerShop", "Cinema", "FamilyHome2"],
            ["Tree_Oak1", "Tree_Linden2", "Tree_Maple1", "Tree_Poplar1"], ["Street_FlowerBed", "Street_Bench", "Street_Planter"]),
        ["Hilltop"] = new(
            ["SteppedHouse", "Windmill", "Villa", "CastleTower", "LogCabin", "TowerHouse", "Chapel", "TimberHouse", "Bungalow"],
            ["Tree_Fir1", "Tree_Spruce1", "Tree_Fir2", "Tree_Birch2"], ["Farm_Sheep", "Street_Bench", "Plant_Boulder1"], new(-28, -23)),
    };
}
