using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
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

    [Fact]
    public void The_height_marker_is_drawn_where_the_pointer_meets_the_ground()
    {
        using var game = new TestBoard();
        var camera = Camera.Main!;
        var before = LinesDrawn();

        new SceneObject("Marker").AddComponent<PrintHeight>();
        game.MoveTo(Vector2.Zero);
        Assert.Equal(before + 1, LinesDrawn());

        int LinesDrawn()
        {
            game.Host.Run(2);
            return CameraList.Current.ViewOf(camera)!.List.Transparent.Sum(static drawn => drawn.Item.Count);
        }
    }

    [Fact]
    public void A_billboard_turns_with_its_camera()
    {
        using var content = new ContentFolder(("First.scene", """
            objects:
            - { name: Eye, components: [Camera] }
            - { name: Sign, components: [{ type: FaceToCamera, _Camera: { at: /Eye } }] }
            """));
        using var host = content.Open();
        var eye = Find.Named("Eye")!.Transform;

        eye.Rotation = Rotations.Euler(30, 70, 0);
        host.Run();

        Assert.InRange(Vector3.Distance(eye.Forward, Find.Named("Sign")!.Transform.Forward), 0, 1e-4f);
    }
}
