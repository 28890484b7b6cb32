using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Prototype.Debug;
using Korvex.Testing;

namespace Korvex.Vantor.EndToEnd.DevTools;

public sealed class DebugHelperTests
{
    [Theory]
    [InlineData(true, -3)]
    [InlineData(false, -3.333)]
    public void A_debug_slider_cuts_its_value_towards_zero(bool wholeNumbers, float expected)
    {
        using var content = new ContentFolder(("First.scene", $$"""
            objects:
            - name: Tuner
              rect: fill
              components:
              - Slider
              - type: ValueDebugSlider
                _valueText: { at: Value }
                _descriptionText: { at: Description }
                _slider: { at: . }
                _minValue: -10
                _maxValue: 10
                _wholeNumbers: {{(wholeNumbers ? "true" : "false")}}
              children: [{ name: Value, components: [PlainLabel] }, { name: Description, components: [PlainLabel] }]
            """));
        using var host = content.Open();
        var slider = Find.First<Slider>()!;
        var reported = new List<float>();

        Find.First<ValueDebugSlider>()!.Initialize(5, "Wind", reported.Add);
        Assert.Equal(0.75f, slider.Value);
        slider.Value = 1 / 3f;

        Assert.Equal([expected], reported);
    }

    [Theory]
    [InlineData(BuildFlavour.Maker, "speed = 3|height = 2")]
    [InlineData(BuildFlavour.Release, "")]
    public void An_on_screen_entry_keeps_its_place(BuildFlavour flavour, string expected)
    {
        using var host = new TestHost(change: services => services with { Flavour = flavour });

        OnScreenDebugLogger.Log("speed", 1);
        OnScreenDebugLogger.Log("gone", 0);
        OnScreenDebugLogger.Log("height", 2);
        OnScreenDebugLogger.RemoveLog("speed");
        OnScreenDebugLogger.RemoveLog("gone");
        OnScreenDebugLogger.Log("speed", 3);
        host.Run(2);

        var lines = Find.All<Label>().Where(static label => label.IsActiveAndEnabled).OrderByDescending(static label => label.Transform.Position.Y);
        Assert.Equal(expected, string.Join('|', lines.Select(static label => label.ShownText)));
        Assert.Empty(host.Log.Errors);
    }
}
