/*
 * Checks weighted random choice by counting many picks, and its results when there is no weight or
 * no element to choose from.
 */
using Korvex.Vantor.Core.Brushing.Shared;
using Korvex.Vantor.Tests.Utilities;

namespace Korvex.Vantor.Tests.Brushes;

public sealed class ChanceTests
{
    [Fact]
    public void Picks_in_proportion_to_the_weights_and_never_an_element_without_weight()
    {
        var chance = new Chance<string>(new SequenceRandom(), [(1, "rare"), (0, "never"), (3, "common")]);

        var counts = Enumerable.Range(0, 4000).Select(_ => chance.GetNext()!).CountBy(static pick => pick).ToDictionary();

        Assert.Equal(["common", "rare"], counts.Keys.Order());
        // Weight 1 of 4 in total gives about 1000 of 4000 picks; the range allows 100 either way.
        Assert.InRange(counts["rare"], 900, 1100);
    }

    [Fact]
    public void Without_weights_it_picks_the_first_element_and_without_elements_nothing()
    {
        Assert.Equal("first", new Chance<string>(new SequenceRandom(), [(0, "first"), (0, "second")]).GetNext());
        Assert.Null(new Chance<string>(new SequenceRandom()).GetNext());
    }
}
