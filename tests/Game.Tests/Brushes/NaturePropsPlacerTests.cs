/*
 * Checks how many props the nature brush tries to place per tick.
 */
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;

namespace Korvex.Vantor.Tests.Brushes;

public sealed class NaturePropsPlacerTests
{
    /// <summary>
    /// Doubling the radius from 200 to 400 makes the area four times as large, which would give
    /// about 50 attempts from 13, so the last row shows the cap of 30.
    /// </summary>
    [Theory]
    [InlineData(true, 50, 1)]
    [InlineData(false, 200, 13)]
    [InlineData(false, 400, 30)]
    public void Attempts_per_tick_are_fixed_or_follow_the_area_up_to_a_cap(bool isFixed, float radius, int expected)
    {
        var brush = new NatureBrushConfig();
        var tuning = new NatureBrushGlobalConfig();
        BoardBrushing.Tune(brush, "_radius", radius);
        BoardBrushing.Tune(tuning, "_fixedPropCountPerStroke", isFixed);

        Assert.Equal(expected, NaturePropsPlacer.GetPropsPerPaint(brush, tuning));
    }
}
