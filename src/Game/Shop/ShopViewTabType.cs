namespace Korvex.Vantor.Global.Shops.DisplayElements;

/// <summary>The tabs of the shop screens. The value is also the position of the tab's shop in the catalogue.</summary>
public enum ShopViewTabType
{
    Structures = 0,
    Currencies = 1,
}
