/*
 * Builds a small in-memory resource table in which a currencies singleton points at three
 * generated items.
 */
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Nimbral.Libs;

/// <summary>A minimal balancing table for tests: two currencies and experience. Its ids differ from run to run.</summary>
public static class TestBalancingData
{
    /// <summary>
    /// Created once per process, so ids stay the same between reads within a run and references
    /// into the table keep matching.
    /// </summary>
    public static IReadOnlyList<AbstractResource> TestBalancing { get; } = Create();

    private static AbstractResource[] Create()
    {
        var silver = Item("Silver", "currency");
        var gold = Item("Gold", "currency");
        var experience = Item("Experience", "system");
        // The items must exist first, because these references carry their generated ids.
        // Experience is a plain item here, so its reference is built from the raw Guid to get the
        // levelable type.
        var currencies = new CurrenciesSingleton
        {
            Id = ResourceId.Generate(),
            SoftCurrency = ResourceRef<ItemResource>.Of(silver),
            HardCurrency = ResourceRef<ItemResource>.Of(gold),
            UserProgression = new ResourceRef<LevelableItemResource>(experience.Id.Guid),
        };
        return [silver, gold, experience, currencies];
    }

    private static ItemResource Item(string name, string category) => new() { Id = ResourceId.Generate(), Name = name, Category = category };
}
