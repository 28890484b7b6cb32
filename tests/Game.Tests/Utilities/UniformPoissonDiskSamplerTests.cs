/*
 * Checks the spacing, bounds and density of sampled points for circles and rectangles. A fresh
 * random source without a script repeats the same fractions, which makes the point sets
 * reproducible.
 */
using System.Numerics;
using Korvex.Vantor.Utilities.SpatialDistribution;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class UniformPoissonDiskSamplerTests
{
    private readonly UniformPoissonDiskSampler _sampler = new();

    [Fact]
    public void Points_fill_a_circle_and_keep_their_distance()
    {
        var center = new Vector2(-40, 25);

        var points = _sampler.SampleCircle(center, 10, 1.5f, new SequenceRandom(), 30).ToArray();

        Assert.All(points, point => Assert.InRange(Vector2.Distance(center, point), 0, 10));
        // Comparing a point with its predecessors covers each pair once and avoids comparing it
        // with itself.
        foreach (var (index, point) in points.Index())
            Assert.All(points.Take(index), other => Assert.True(Vector2.Distance(point, other) >= 1.5f));

        // The area is saturated, apart from random gaps near the edge.
        Assert.InRange(points.Length, 70, 160);
        // The same sampler with an equally seeded source must repeat the result, so nothing may
        // carry over from the first call.
        Assert.Equal(points, _sampler.SampleCircle(center, 10, 1.5f, new SequenceRandom(), 30));
    }

    [Fact]
    public void A_rectangle_may_be_given_by_any_two_corners()
    {
        // The first corner is the larger one on both axes, so the sampler has to order them
        // itself.
        var points = _sampler.SampleRectangle(new(10, 8), new(0, -2), 1, new SequenceRandom(), 30);

        Assert.InRange(points.Count, 50, 130);
        Assert.All(points, point => Assert.True(point is { X: >= 0 and <= 10, Y: >= -2 and <= 8 }));
    }

    /// <summary>
    /// With 0 candidates per iteration nothing is tried around the first point. In a square of 0.1
    /// the diagonal is about 0.14, so no second point can be at distance 1.
    /// </summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(0.1, 30)]
    public void There_is_always_one_point(float size, int pointsPerIteration) =>
        Assert.Single(_sampler.SampleRectangle(Vector2.Zero, new(size), 1, new SequenceRandom(), pointsPerIteration));
}
