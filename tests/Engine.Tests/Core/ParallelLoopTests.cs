/*
 * Runs the parallel loop with counts of zero, few and many to check that it covers the indices and
 * how it passes on an exception.
 */
namespace Korvex.Engine.Tests;

public sealed class ParallelLoopTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(5000)]
    public void Every_index_has_run_once_when_the_call_returns(int count)
    {
        var results = new int[count];

        // Adding instead of assigning exposes a repeat: index 2 run twice would leave 6, not 3.
        ParallelLoop.Run(count, i => results[i] += i + 1);

        Assert.Equal(Enumerable.Range(1, count), results);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(5000)]
    public void An_exception_reaches_the_caller_unwrapped(int count) =>
        Assert.Throws<FormatException>(() => ParallelLoop.Run(count, i =>
        {
            if (i == count / 2) throw new FormatException();
        }));
}
