/*
 * Checks that the static generator repeats its sequence and keeps to its bounds. Its state is
 * shared, so each test sets a seed before drawing.
 */
namespace Korvex.Engine.Tests.Maths;

public sealed class GlobalRandomTests
{
    [Fact]
    public void The_sequence_repeats_from_a_seed_and_from_a_saved_state()
    {
        GlobalRandom.SetSeed(7);
        // Taken before the first draw, so restoring it rewinds to the start of the sequence.
        var state = GlobalRandom.State;
        var first = Draw();
        GlobalRandom.SetSeed(7);
        Assert.Equal(first, Draw());
        GlobalRandom.State = state;
        Assert.Equal(first, Draw());
        GlobalRandom.SetSeed(8);
        Assert.NotEqual(first, Draw());

        static int[] Draw() => [.. Enumerable.Range(0, 8).Select(_ => GlobalRandom.Range(0, 1000))];
    }

    [Fact]
    public void Values_are_uniform_and_within_their_bounds()
    {
        GlobalRandom.SetSeed(1);
        var counts = new int[6];
        for (var i = 0; i < 60_000; i++) counts[GlobalRandom.Range(0, 6)]++;
        // Each of the six values is expected 10,000 times, and the fixed seed makes the counts
        // repeatable.
        Assert.All(counts, count => Assert.InRange(count, 9_600, 10_400));

        var mean = 0.0;
        for (var i = 0; i < 10_000; i++)
        {
            mean += GlobalRandom.NextFloat / 10_000;
            Assert.InRange(GlobalRandom.Range(-2f, 3f), -2f, 3f);
            Assert.InRange(GlobalRandom.InsideUnitSphere().Length(), 0, 1);
        }

        Assert.InRange(mean, 0.49, 0.51);
        // An empty range returns its bound.
        Assert.Equal(5, GlobalRandom.Range(5, 5));
        // This span does not fit in an int, so a plain int subtraction of the bounds would
        // overflow. The upper bound is exclusive.
        Assert.InRange(GlobalRandom.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);
    }
}
