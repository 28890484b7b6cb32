/*
 * Checks how the transition heights of detail levels are forced into a strictly falling order,
 * including the caps at both ends.
 */
using Korvex.Utilities.LodSetups;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class LodUtilsTests
{
    /// <summary>
    /// A height that is not below its predecessor becomes the predecessor minus 0.0075, so 0.6
    /// after 0.3 turns into 0.2925. In the last row the first level is raised to 0.0025 and the
    /// second is removed.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1f, 0.5f, 0.5f }, new[] { 0.995f, 0.5f, 0.4925f })]
    [InlineData(new[] { 1f }, new[] { 0.995f })]
    [InlineData(new[] { 0.8f, 0.4f, 0.1f }, new[] { 0.8f, 0.4f, 0.1f })] // in order: untouched, however often
    [InlineData(new[] { 0.3f, 0.6f }, new[] { 0.3f, 0.2925f })]
    [InlineData(new[] { 0.001f, 0.001f }, new[] { 0.0025f })] // no room left below
    public void Transition_heights_decrease_from_level_to_level(float[] heights, float[] expected)
    {
        // The list must be materialized, because the call changes its levels and may shorten it.
        var lods = heights.Select(height => new LodLevel(height, 0, [])).ToList();

        LodUtils.FixDuplicateLODs(lods);

        Assert.Equal(expected, lods.Select(lod => MathF.Round(lod.ScreenRelativeTransitionHeight, 4)));
    }
}
