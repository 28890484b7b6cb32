namespace Korvex.HousePlayer;

/// <summary>A house player's taste: which buildings and trees go together.</summary>
/// <param name="Terraces">Tall houses that stand wall to wall.</param>
/// <param name="Shops">Detached buildings on the main street.</param>
/// <param name="Homes">Low houses, for the lanes and the foreground.</param>
/// <param name="Landmarks">The grandest first.</param>
/// <param name="Trees">Nature brushes, the dominant one first.</param>
internal sealed record Style(string[] Terraces, string[] Shops, string[] Homes, string[] Landmarks, string[] Trees)
{
    public static readonly Style[] All =
    [
        // Market town
        new(["GabledHouse", "TownHouse", "SteppedHouse", "CornerShop", "PaintersHouse", "CaptainsHouse"], ["Bakery", "Cafe", "TimberHouse"],
            ["Cottage", "FamilyHome", "PorchCottage", "GardenCottage", "ThatchedCottage", "DoctorsHouse", "Villa"],
            ["Church", "TownHall", "Windmill"], ["Trees", "Blossom", "Firs"]),

        // Blue roofs
        new(["TownHouse", "TallHouse", "CornerShop", "TownHouse", "CaptainsHouse"], ["Library", "Hotel", "DoctorsHouse"],
            ["Cottage", "DoctorsHouse", "LogCabin", "Cottage", "Bungalow"], ["TownHall", "School", "CastleTower"], ["Blossom", "Blossom", "Trees"]),

        // Red roofs
        new(["PaintersHouse", "SteppedHouse", "GabledHouse", "CaptainsHouse"], ["Cafe", "Bakery", "RowHouses"],
            ["GardenCottage", "Villa", "FamilyHome", "TimberHouse"], ["Church", "MarketHall", "FireStation"], ["Firs", "Trees", "Trees"]),

        // Thatched village
        new(["TimberHouse", "SteppedHouse", "GabledHouse"], ["Bakery", "ThatchedCottage", "TimberHouse"],
            ["ThatchedCottage", "PorchCottage", "ThatchedCottage", "TimberHouse", "PorchCottage"],
            ["Windmill", "Chapel", "Watermill"], ["Trees", "Blossom", "Orchard"]),

        // Spa town
        new(["TallHouse", "PaintersHouse", "TownHouse", "SteppedHouse", "CaptainsHouse"], ["Hotel", "Cafe", "Cinema", "ApartmentHouse"],
            ["Villa", "DoctorsHouse", "TowerHouse", "FamilyHome", "Cottage"], ["TownHall", "Church", "Station"], ["Trees", "Blossom", "Blossom"]),

        // Mountain village
        new(["CornerShop", "TimberHouse", "GabledHouse", "SteppedHouse"], ["TimberHouse", "Bakery", "TowerHouse"],
            ["LogCabin", "TimberHouse", "LogCabin", "PorchCottage"], ["Church", "CastleTower", "Watermill"], ["Firs", "Firs", "Trees"]),
    ];

    /// <summary>The same taste with the few kinds of a beginner.</summary>
    public Style Limited(int kinds) => this with { Terraces = [.. Terraces.Take(kinds)], Shops = [.. Shops.Take(kinds)], Homes = [.. Homes.Take(kinds)] };
}
