/*
 * Checks how a ColorBinding picks its colour from the palette given to ColorBinding.Initialize,
 * using a Recorder that stores what it is shown.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Quendel.ColorManager;

namespace Korvex.Quendel.Tests.Colors;

public sealed class ColorBindingTests : IDisposable
{
    private readonly TestHost _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_binding_takes_its_colour_by_index_whatever_the_order_of_the_palette()
    {
        // Created before the palette exists, so it is shown nothing.
        var early = new SceneObject("Early").AddComponent<Recorder>();
        ColorBinding.Initialize(new ColorReferences
        {
            DataCollection = [new(7, "Alarm") { Color = Color.Red }, new(0, "Text") { Color = Color.Blue }],
        });
        var binding = new SceneObject("Late").AddComponent<Recorder>();

        Assert.Null(early.Shown);
        Assert.Equal("Text", binding.Shown?.ObjectName);

        binding.UpdateColor("Alarm");
        Assert.Equal("Alarm", binding.GetColorName());

        // No record has index 1, although the list has a position 1, so this call and the next two
        // must leave Alarm in place.
        binding.UpdateColor(1);
        binding.UpdateColor("Nobody");
        binding.UpdateColor(-1);
        Assert.Equal(Color.Red, binding.Shown?.Color);
    }

    private sealed class Recorder : ColorBinding
    {
        public ColorData? Shown { get; private set; }

        public override void UpdateColor(ColorData colorData) => (Shown, SelectedIndex) = (colorData, colorData.Index);
    }
}
