using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Services;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.UI;

/// <summary>Finds the icons of the three currencies. The ids must match the balancing data.</summary>
public static class CurrencyIconProvider
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(CurrencyIconProvider));

    public static Guid SoftCurrencyGuid { get; } = new("9cf238fa-f637-438b-8b5a-a4520572e20f");

    public static Guid HardCurrencyGuid { get; } = new("4ffadc54-f1f9-4d67-993f-6604099b655d");

    public static Guid TicketsGuid { get; } = BalancingConstants.TicketsBalancingRef.Guid;

    /// <summary>Logs an error and returns null for an item that is not a currency.</summary>
    public static Sprite? GetCurrencySprite(ResourceRef<ItemResource> resourceRef, bool isLargeImage) =>
        DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<CurrenciesGlobalConfig>().GetCurrencySprite(resourceRef, isLargeImage);

    /// <summary>The sprite name for rich text. Logs an error and returns null for an item that is not a currency.</summary>
    public static string? GetCurrencyTextSprite(ResourceRef<ItemResource> resourceRef)
    {
        if (resourceRef.Guid == SoftCurrencyGuid) return "Currency_Soft_Small";
        if (resourceRef.Guid == TicketsGuid) return "Currency_Ticket_Small";
        if (resourceRef.Guid == HardCurrencyGuid) return "Currency_Hard_Small";
        _logger.Error("There was no text sprite found for the resourceRef id {0}", resourceRef.Guid);
        return null;
    }
}
