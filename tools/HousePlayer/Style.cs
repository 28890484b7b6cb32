namespace Korvex.HousePlayer;

/// <summary>A house player's taste: which buildings and trees go together.</summary>
/// <remarks>Warm roofs stand before a blue one in each list, which makes every third roof blue.</remarks>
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
        new(["GabledHouse", "SteppedHouse", "TownHouse", "CaptainsHouse", "PaintersHouse", "CornerShop"], ["Bakery", "Cafe", "Library"],
            ["FamilyHome", "PorchCottage", "Cottage", "GardenCottage", "ThatchedCottage", "DoctorsHouse", "Villa"],
            ["Church", "TownHall", "Windmill"], ["Trees", "Blossom", "Firs"]),

        // Garden town
        new(["CaptainsHouse", "PaintersHouse", "TallHouse", "SteppedHouse", "GabledHouse", "CornerShop"], ["Cafe", "RowHouses", "Hotel"],
            ["PorchCottage", "Villa", "Bungalow", "FamilyHome", "GardenCottage", "Cottage"],
            ["TownHall", "School", "CastleTower"], ["Blossom", "Blossom", "Trees"]),

        // Railway town
        new(["PaintersHouse", "GabledHouse", "CornerShop", "SteppedHouse", "CaptainsHouse", "TownHouse"], ["RowHouses", "Bakery", "Cinema"],
            ["GardenCottage", "TimberHouse", "DoctorsHouse", "Villa", "FamilyHome", "Cottage"],
            ["Church", "MarketHall", "FireStation"], ["Firs", "Trees", "Trees"]),

        // Thatched village
        new(["SteppedHouse", "CaptainsHouse", "CornerShop", "GabledHouse"], ["Bakery", "TimberHouse", "Cottage"],
            ["ThatchedCottage", "TimberHouse", "Cottage", "PorchCottage", "GardenCottage", "LogCabin"],
            ["Windmill", "Chapel", "Watermill"], ["Trees", "Blossom", "Orchard"]),

        // Spa town
        new(["SteppedHouse", "PaintersHouse", "TallHouse", "GabledHouse", "CaptainsHouse", "TownHouse"], ["Cafe", "Hotel", "Cinema", "ApartmentHouse"],
            ["Villa", "TowerHouse", "DoctorsHouse", "FamilyHome", "PorchCottage", "Cottage"],
            ["TownHall", "Church", "Station"], ["Trees", "Blossom", "Blossom"]),

        // Mountain village
        new(["GabledHouse", "SteppedHouse", "CornerShop", "CaptainsHouse"], ["TimberHouse", "Bakery", "TowerHouse"],
            ["TimberHouse", "PorchCottage", "LogCabin", "GardenCottage", "ThatchedCottage", "Cottage"],
            ["Church", "CastleTower", "Watermill"], ["Firs", "Firs", "Trees"]),
    ];

    private static readonly HashSet<string> _blueRoofs =
        ["Bungalow", "Cinema", "CornerShop", "Cottage", "DoctorsHouse", "Hotel", "Library", "LogCabin", "School", "TallHouse", "TownHouse"];

    public static bool HasBlueRoof(string kind) => _blueRoofs.Contains(kind);

    /// <summary>The same taste with the few kinds of a beginner: at least three, of which one has a blue roof.</summary>
    public Style Limited(int kinds) => this with
    {
        Terraces = [.. Terraces.Take(kinds + 2)],
        Shops = [.. Shops.Take(kinds + 2)],
        Homes = [.. Homes.Take(kinds + 2)],
    };
}
