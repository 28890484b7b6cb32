/*
 * Checks the values of the preset curves, evaluation beyond the keys, and how keys are ordered and
 * rejected.
 */
namespace Korvex.Engine.Tests.Maths;

public sealed class CurveTests
{
    [Fact]
    public void Preset_curves_have_the_expected_values()
    {
        Assert.Equal(0.3f, Curve.Rise().Evaluate(0.3f), 5);
        Assert.Equal(0.7f, Curve.Fall().Evaluate(0.3f), 5);
        // Smoothstep: 3 × 0.25² − 2 × 0.25³ = 0.15625.
        Assert.Equal(0.15625f, Curve.EaseInOut().Evaluate(0.25f), 5);
        Assert.Equal(1f, Curve.Hump().Evaluate(0.5f), 5);
        // Comes to about 0.824, well above the 0.5 of a straight line to the peak.
        Assert.Equal(0.5f + 0.125f * 0.5f * 5.183877f, Curve.Hump().Evaluate(0.25f), 5);
        Assert.Equal(Curve.Hump().Evaluate(0.25f), Curve.Hump().Evaluate(0.75f), 5);
    }

    [Fact]
    public void Outside_its_keys_a_curve_keeps_its_end_values()
    {
        var curve = Curve.Line(1f, 5f, 2f, 7f);

        Assert.Equal(5f, curve.Evaluate(-3f));
        Assert.Equal(7f, curve.Evaluate(9f));
        // A curve without keys evaluates to 0.
        Assert.Equal(0f, new Curve().Evaluate(0.5f));
    }

    [Fact]
    public void Keys_are_sorted_and_a_duplicate_time_is_rejected()
    {
        var curve = new Curve(new(2f, 20f), new(0f, 0f), new(1f, 10f));

        // The refused key leaves the old one in place, which is why 10 and not 99 appears below.
        Assert.Equal(-1, curve.Add(new CurveKey(1f, 99f)));
        // The result is the index in sorted order: 1.5 goes after 0 and 1.
        Assert.Equal(2, curve.Add(new CurveKey(1.5f, 15f)));
        curve.RemoveAt(0);

        Assert.Equal([10f, 15f, 20f], Enumerable.Range(0, curve.Count).Select(i => curve[i].Value));
        // The keys left are at 1, 1.5 and 2, so the duration is the last key's time, not the span
        // of 1 between the keys.
        Assert.Equal(2f, curve.Duration);
    }
}
