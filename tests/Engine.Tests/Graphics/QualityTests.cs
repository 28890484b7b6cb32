/*
 * Checks that the texture reads of three quality presets stay within fixed limits, and that the
 * sun's direction stays valid through a whole day.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class QualityTests
{
    // Counts texture reads, because timings on a software renderer say nothing about a real GPU.
    [Theory]
    [InlineData(Quality.High, 240)]
    [InlineData(Quality.Mid, 100)]
    [InlineData(Quality.VeryLow, 12)]
    public void Texture_reads_per_pixel_stay_within_the_quality_levels_budget(int level, int most) =>
        Assert.InRange(Quality.Presets[level].TextureReads, 1, most);

    [Fact]
    public void The_sun_has_its_default_direction_and_never_gets_too_low()
    {
        using var host = new TestHost();
        var sky = new SceneObject("Sky").AddComponent<SkyController>();

        Assert.Equal(0, Vector3.Distance(SkyController.DefaultToSun, sky.ToSun), 0.02f);
        // The property itself is the loop variable, so 48 times from 0 to 23.5 are set and the
        // direction is read back without running a frame.
        for (sky.DayTime = 0; sky.DayTime < 24; sky.DayTime += 0.5f)
        {
            Assert.Equal(1, sky.ToSun.Length(), 0.001f);
            // For a unit vector this means more than about 23.6° above the horizon.
            Assert.True(sky.ToSun.Y > 0.4f);
        }
    }
}
