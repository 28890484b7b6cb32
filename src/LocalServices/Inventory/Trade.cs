using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Shop;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.LocalServices.Inventory;

/// <summary>Validates the inventory changes that a client may request directly, against the prices in the balancing.</summary>
internal static class Trade
{
    private const int PackSize = 5;

    /// <summary>Accepts structure packs at their exact price, and exchanges of the hard currency at the shop's rate. Throws otherwise.</summary>
    /// <returns>The net change of each item. Only this was checked, so only this may be applied.</returns>
    public static Dictionary<Guid, int> Check(BalancingVersion balancing, ExchangeRates rates, List<ResourceQuantity> change)
    {
        var items = change.GroupBy(entry => entry.ResourceRef.Guid)
            .ToDictionary(group => group.Key, group => group.Sum(entry => (long)entry.Quantity))
            .Where(entry => entry.Value != 0).ToDictionary();
        var isInRange = items.Values.All(count => Math.Abs(count) <= int.MaxValue);
        if (!isInRange || !(IsExchange(balancing, rates, items) || IsPurchase(balancing, items)))
            throw KnownErrors.Transaction.InvalidQuantity("This is neither a pack at its price nor an exchange at its rate");

        return items.ToDictionary(entry => entry.Key, entry => (int)entry.Value);
    }

    private static bool IsExchange(BalancingVersion balancing, ExchangeRates rates, Dictionary<Guid, long> items)
    {
        var hard = balancing.Currencies.HardCurrency.Guid;
        return items.Count == 2
            && items.GetValueOrDefault(hard) is < 0 and var paid
            && items.Single(entry => entry.Key != hard) is var (item, got)
            && (item == balancing.Currencies.SoftCurrency.Guid || item == balancing.Tickets.Id.Guid)
            && rates.Allows(item, got, hard, -paid);
    }

    private static bool IsPurchase(BalancingVersion balancing, Dictionary<Guid, long> items)
    {
        var owed = new Dictionary<Guid, long>();
        foreach (var (item, count) in items.Where(entry => entry.Value > 0))
        {
            if (balancing.Find<StructureResource>(item)?.Cost is not { } cost || count % PackSize != 0) return false;

            var currency = cost.ResourceRef.Guid;
            owed[currency] = owed.GetValueOrDefault(currency) + count / PackSize * cost.Quantity;
        }

        var paid = items.Where(entry => entry.Value < 0).ToDictionary(entry => entry.Key, entry => -entry.Value);
        return owed.Count > 0 && owed.All(price => paid.GetValueOrDefault(price.Key) == price.Value) && paid.Keys.All(owed.ContainsKey);
    }
}
