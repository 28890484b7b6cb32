/*
 * Checks how a counter formats its number, how it moves from start to end value over time, and how
 * it behaves without something to show the number on. Stage builds an object with both a label and
 * a RecordedValue, so the fields given by a test decide which of them is fed. Tests start the
 * counter, let stage time pass and read the displayed value.
 */
using System.Globalization;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.Gameplay.AnimationTools;
using Korvex.Quendel.Tests.Motion;

namespace Korvex.Quendel.Tests.Animation;

public sealed class CounterHandlerTests
{
    /// <summary>
    /// The number of integer places is a minimum: 7.5 with two and two places becomes 07.50, and
    /// 42.6 with one place still shows 43. With no integer places 0.7 loses its leading zero, but a
    /// plain 0 must not become empty text, and -0.2 must not round to "-0".
    /// </summary>
    [Theory]
    [InlineData(1, 0, 42.6f, "43")]
    [InlineData(2, 2, 7.5f, "07.50")]
    [InlineData(0, 1, 0.7f, ".7")]
    [InlineData(0, 0, 0, "0")]
    [InlineData(1, 0, -0.2f, "0")]
    public void Shows_the_authored_number_of_places(int integers, int decimals, float value, string text)
    {
        using var stage = Stage($"_integerPlaces: {integers}, _decimalPlaces: {decimals}");

        stage.First<CounterHandler>().UpdateCounter(value);

        // The expected texts are written with a point, while the counter uses the separator of the
        // current culture.
        Assert.Equal(text.Replace(".", NumberFormatInfo.CurrentInfo.NumberDecimalSeparator), stage.First<Label>().Text);
    }

    /// <summary>
    /// Going from 50 to 10 in 4 seconds changes the number by 10 a second, which gives 40 and,
    /// after the pause, 30.
    /// </summary>
    [Fact]
    public void Resumes_after_a_pause_and_restarts_only_for_a_new_value()
    {
        using var stage = Stage("_startValue: 50, _endValue: 10, _duration: 4");
        var (counter, label) = (stage.First<CounterHandler>(), stage.First<Label>());
        counter.StartCounter();
        stage.Run(1);
        counter.PauseCounter();
        stage.Run(3);
        Assert.Equal("40", label.Text);

        // Assigning the end value it already has must not count as a change, or the counter would
        // begin at 50 again and show 40.
        counter.EndValue = 10;
        counter.StartCounter();
        stage.Run(1);
        Assert.Equal("30", label.Text);

        // A new end value restarts from 50, not from the 30 reached so far: one second towards 90
        // gives 60. The owner is switched off to show that counting continues on an inactive
        // object.
        counter.EndValue = 90;
        counter.StartCounter();
        counter.Owner.SetActive(false);
        stage.Run(1);
        Assert.Equal("60", label.Text);
        stage.Run(3);
        Assert.Equal(("90", false), (label.Text, counter.IsPlaying));
    }

    [Fact]
    public void A_zero_duration_finishes_at_once()
    {
        using var stage = Stage("_duration: 0");

        stage.First<CounterHandler>().StartCounter();

        Assert.Equal(("100", false), (stage.First<Label>().Text, stage.First<CounterHandler>().IsPlaying));
    }

    [Fact]
    public void A_fixed_timestep_feeds_a_value_display_until_the_counter_is_destroyed()
    {
        using var stage = Stage("_displayHandling: UseValueHandler, _updateBehaviour: OnFixedTimestep, _fixedTimestep: 0.5");
        stage.First<CounterHandler>().StartCounter();
        // Two whole steps of 0.5 fit into 1.25 seconds, so the last quarter second must not show
        // in the value yet.
        stage.Run(1.25f);
        Assert.Equal(20, stage.First<RecordedValue>().Value, 1f);

        // The second run would raise the value if the destroyed counter were still being updated.
        EngineObject.DestroyNow(stage.First<CounterHandler>());
        stage.Run(1);
        Assert.Equal(20, stage.First<RecordedValue>().Value, 1f);
    }

    [Theory]
    [InlineData("_duration: 1", "TargetText is missing!")]
    [InlineData("_targetText: { at: . }", "TargetText is wrong component type!")]
    [InlineData("_displayHandling: UseValueHandler", "IValueHandler is missing")]
    public void Without_a_target_it_warns_and_stays_idle(string fields, string problem)
    {
        // Built without the Stage helper, whose label and value display would serve as targets.
        // The Image gives the second case a component that is not a text.
        using var stage = new MotionStage($"- {{ name: Number, rect: fill, components: [Image, {{ type: CounterHandler, {fields} }}] }}");

        stage.First<CounterHandler>().StartCounter();

        var warning = "Warn Korvex.Quendel.Gameplay.AnimationTools.CounterHandler - Invalid target: " + problem;
        // The same warning is expected twice by the time StartCounter has returned.
        Assert.Equal([warning, warning], stage.Log.Lines);
        Assert.False(stage.First<CounterHandler>().IsPlaying);
    }

    private static MotionStage Stage(string fields)
    {
        var stage = new MotionStage($"- {{ name: Number, rect: fill, components: [PlainLabel, RecordedValue, {{ type: CounterHandler, {fields} }}] }}");
        // One frame passes before the test goes on, so the components have been through a first
        // update.
        stage.Run(MotionStage.Frame);
        return stage;
    }
}

/// <summary>A value display that only stores its value.</summary>
public sealed class RecordedValue : Component, IValueHandler
{
    public float Value { get; set; }
}
