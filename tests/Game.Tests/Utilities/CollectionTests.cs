/*
 * Pins the edge behaviour of the collection helpers: weighted picking with blocked items, array
 * copies, dictionaries of sets, and exclusion. The picking tests feed a scripted random source
 * into the list, so an expected item follows from the weights by hand.
 */
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.WeightedLists;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class CollectionTests
{
    private static readonly Item[] _items = [new("light", 1), new("middle", 2), new("heavy", 7)];

    [Fact]
    public void Heavy_items_are_picked_more_often()
    {
        // The weights 1, 2 and 7 split 0 to 9 into light at 0, middle at 1 and 2, and heavy from 3
        // on. The last two draws serve the picks after blocking.
        var random = new SequenceRandom(0, 1, 2, 3, 0, 1);
        var list = new RandomWeightedList<Item>(random, _items);

        Assert.Equal(["light", "middle", "middle", "heavy"], Enumerable.Range(0, 4).Select(_ => list.GetRandomItem().Id));
        Assert.Equal(10, random.LatestMax);

        Assert.True(list.BlockItem(_items[1]));
        Assert.False(list.BlockItem(_items[1]));
        // Without the middle item the weights sum to 8, so draw 1 now falls to the heavy item.
        Assert.Equal(["light", "heavy"], Enumerable.Range(0, 2).Select(_ => list.GetRandomItem().Id));
        Assert.Equal(8, random.LatestMax);
        list.ClearBlockedItems();
        Assert.Equal(10, list.WeightSum());
    }

    [Fact]
    public void Picking_without_candidates_throws()
    {
        Assert.Throws<InvalidOperationException>(() => new RandomWeightedList<Item>(new SequenceRandom(0)).GetRandomItem());
        // A draw of 50 lies beyond the total weight of 10, so no item is reached.
        Assert.Throws<InvalidOperationException>(() => new RandomWeightedList<Item>(new SequenceRandom(50), _items).GetRandomItem(100));
    }

    [Fact]
    public void Arrays_grow_and_shrink_as_copies()
    {
        int[] source = [1, 2, 3];

        Assert.Equal([1, 2, 3, 4], ArrayUtils.Add(source, 4));
        // An index past the end is clamped to the last element, so the default value lands before
        // the 3, not after it.
        Assert.Equal([1, 2, 0, 3], source.InsertAt(9));
        Assert.Equal([0, 1, 2, 3], source.InsertAt(-1));
        Assert.Equal([1, 3], ArrayUtils.Remove(source, 2));
        // When nothing matches, the same array comes back instead of a copy.
        Assert.Same(source, ArrayUtils.Remove(source, 9));
        Assert.Equal([2, 3], source.SubArray(1, 9));
        Assert.Equal([1, 2, 3], source);
        // Swap works in place and clamps 9 to the last index, so the check that the source is
        // unchanged has to come before it.
        Assert.Same(source, source.Swap(0, 9));
        Assert.Equal([3, 2, 1], source);
    }

    [Fact]
    public void A_key_is_removed_with_its_last_value()
    {
        var map = new Dictionary<string, HashSet<int>>();
        map.AddElement("a", 1);
        map.AddElement("a", 2);
        map.RemoveElement("a", 1);
        map.RemoveElement("b", 1);
        Assert.Equal([2], map["a"]);

        map.RemoveElement("a", 2, deleteEmptyEntries: false);
        Assert.Empty(map["a"]);
        // The value 2 is already gone, but the call still drops the key because its set is empty.
        map.RemoveElement("a", 2);
        Assert.Empty(map);
    }

    [Fact]
    public void Exclusion_keeps_order_and_duplicates()
    {
        var calculator = new ExclusionCalculator<int>();

        Assert.Equal([3, 1, 3], calculator.Exclude([3, 2, 1, 3, 2], [2]));
        Assert.Equal([4, 4], calculator.Exclude([4, 4], []));
        // The result is false although 2 is new, because 1 was already in the set.
        Assert.False(HashSetExtensions.AddRange(new HashSet<int> { 1 }, [1, 2]));
    }

    private sealed record Item(string Id, int Weight) : IWeightedItem;
}
