/*
 * Tests the base class that moves a float value towards a target over time. A nested Bar supplies
 * plain storage for the value, so the results depend on the base class alone. Settings are applied
 * as JSON, and time advances by running the host in fixed steps.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Template = Korvex.Quendel.Core.Utilities.Template;

namespace Korvex.Quendel.Tests.Utilities;

public sealed class BaseFloatTransitionTests : IDisposable
{
    /// <summary>
    /// Field initializers run in textual order, so the host exists before the scene object is
    /// created. xUnit builds a new instance per test case, which gives each its own host.
    /// </summary>
    private readonly TestHost _test = new();
    private readonly Bar _bar = new SceneObject("Bar").AddComponent<Bar>();

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData("""{"_timingType":1,"_timingValue":2}""", 5, 2)] // 4 units at 2 a second
    [InlineData("""{"_timingType":0,"_timingValue":1}""", -3, 1)]
    public void Reaches_the_exact_target_after_its_duration(string settings, float target, float seconds)
    {
        AuthoredJson.Apply(_bar, settings);
        _bar.SetValue(1);

        _bar.TransitionTo(target);
        Assert.Equal(1, _bar.GetValue());
        // Five steps of a tenth reach the midpoint, for example 3 between 1 and 5. Six more go one
        // step past the end, where the value must stop exactly on the target.
        _test.Run(5, seconds / 10);
        Assert.Equal((1 + target) / 2, _bar.GetValue(), 3);
        _test.Run(6, seconds / 10);
        Assert.Equal(target, _bar.GetValue());
    }

    [Fact]
    public void Stops_when_disabled_and_continues_from_that_value()
    {
        AuthoredJson.Apply(_bar, """{"_timingValue":1}""");
        _bar.TransitionTo(10);
        _test.Run(5, 0.1f);
        var reached = _bar.GetValue();
        _bar.Enabled = false;
        // Enabling the component again does not resume the old transition; the value stays until
        // TransitionTo is called, which then starts from where it stopped.
        _bar.Enabled = true;
        _test.Run(5, 0.1f);
        Assert.Equal(reached, _bar.GetValue());

        _bar.TransitionTo(0);
        Assert.Equal(reached, _bar.GetValue());
        _test.Run(12, 0.1f);
        Assert.Equal(0, _bar.GetValue());
    }

    [Fact]
    public void A_template_keeps_its_settings()
    {
        var template = new Template();
        AuthoredJson.Apply(_bar, """{"_timingValue":3}""");
        // The template holds its own copy of the settings: changing the component afterwards makes
        // the two differ, and Apply restores the saved value of 3.
        template.Save(_bar);
        Assert.True(template.Equals(_bar));

        AuthoredJson.Apply(_bar, """{"_timingValue":4}""");
        Assert.False(template.Equals(_bar));
        template.Apply(_bar);
        Assert.True(template.Equals(_bar));
    }

    private sealed class Bar : BaseFloatTransition
    {
        private float _value;

        public override float GetValue() => _value;

        public override void SetValue(float value) => _value = value;

        protected override void PrepareTransition()
        {
        }
    }
}
