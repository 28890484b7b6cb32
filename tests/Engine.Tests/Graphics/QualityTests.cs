using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class QualityTests
{
    // Counted, because no driver here tells the truth about a graphics card.
    [Theory]
    [InlineData(Quality.High, 240)]
    [InlineData(Quality.Mid, 100)]
    [InlineData(Quality.VeryLow, 12)]
    public void A_pixel_costs_no_more_reads_than_its_level_allows(int level, int most) =>
        Assert.InRange(Quality.Presets[level].TextureReads, 1, most);

    [Fact]
    public void The_sun_stands_where_the_look_wants_it_and_never_throws_endless_shadows()
    {
        using var host = new TestHost();
        var sky = new SceneObject("Sky").AddComponent<SkyController>();

        Assert.Equal(0, Vector3.Distance(SkyController.DefaultToSun, sky.ToSun), 0.02f);
        for (sky.DayTime = 0; sky.DayTime < 24; sky.DayTime += 0.5f)
        {
            Assert.Equal(1, sky.ToSun.Length(), 0.001f);
            Assert.True(sky.ToSun.Y > 0.4f);
        }
    }
}
