/*
 * Gives tests short names for items and builds inventory change requests from them. Times pairs an
 * item with a quantity, and Change bundles such pairs into one request. Most items have fixed ids,
 * which must match the balancing data, whereas Experience looks its id up.
 */
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Inventory.Cheat;

namespace Korvex.Testing.Game;

/// <summary>Items of the authored balancing that the tests trade with.</summary>
public static class Goods
{
    public static readonly ResourceRef<ItemResource> Coins = ResourceRef<ItemResource>.Of("9cf238fa-f637-438b-8b5a-a4520572e20f");
    public static readonly ResourceRef<ItemResource> Gems = ResourceRef<ItemResource>.Of("4ffadc54-f1f9-4d67-993f-6604099b655d");
    public static readonly ResourceRef<ItemResource> Tickets = ResourceRef<ItemResource>.Of("fb90eef1-cfae-4170-8e9d-d2aad3a1915b");

    /// <summary>Every beginner owns five.</summary>
    public static readonly ResourceRef<ItemResource> Cottage = ResourceRef<ItemResource>.Of("a36da67f-b191-5f32-b394-05ba1e4012f6");

    /// <summary>No beginner owns one.</summary>
    public static readonly ResourceRef<ItemResource> Villa = ResourceRef<ItemResource>.Of("64e44cc1-1a2f-5936-8bb7-517aedcad514");

    /// <summary>
    /// The id is read from the player's balancing at each call; Single throws unless exactly one
    /// currencies entry exists.
    /// </summary>
    public static async Task<ResourceRef<ItemResource>> Experience(TestPlayer player) => ResourceRef<ItemResource>.Of(
        (await player.Balancing.GetBalancing()).Resources!.OfType<CurrenciesSingleton>().Single().UserProgression.Guid);

    /// <summary>
    /// The quantity is passed on unchecked, including zero and negative numbers.
    /// </summary>
    public static ResourceQuantity Times(this ResourceRef<ItemResource> item, int quantity) => new() { ResourceRef = item, Quantity = quantity };

    /// <summary>
    /// Called without items, it gives a request with an empty change.
    /// </summary>
    public static ChangeQuantityRequest Change(params ResourceQuantity[] items) => new() { ResourceChange = [.. items] };
}
