/*
 * Checks through authored widgets that a screen adaptation strategy acts only where its
 * specification matches the device, and that a rectangle can be fitted to the safe area. Each test
 * builds a stage whose widget is inactive, sets the device, and then shows the widget, so the
 * controller first runs with those values.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.Utilities;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class ScreenAdaptationTests
{
    [Theory]
    [InlineData("FourToThree", 1536, 2048, true)]
    [InlineData("FourToThree", 1500, 1000, true)]
    [InlineData("FourToThree", 1920, 1080, false)]
    [InlineData("TwoToOneOrWider", 1920, 1080, false)]
    [InlineData("TwoToOneOrWider", 1900, 1000, true)]
    [InlineData("HasSafeArea", 1920, 1080, false)]
    public void A_strategy_runs_on_the_displays_of_its_class(string specification, float width, float height, bool runs)
    {
        // The widget fills its parent, so its size delta is 0 until the action writes -7; reading
        // X therefore tells whether the strategy ran.
        using var stage = Stage(specification, "_actionType: SetRectTransform, _setRectTransform: { _targetRectTransform: { at: . }, _sizeDelta: [-7, -7] }");
        stage.Host.Host.Services.Device.ScreenSize = new Vector2(width, height);

        Assert.Equal(runs ? -7 : 0, stage.Show<RectTransform>().SizeDelta.X);
    }

    [Fact]
    public void A_rectangle_follows_the_safe_area()
    {
        using var stage = Stage("HasSafeArea", """
            _actionType: RectTransformAdaptSafeArea,
            _rectTransformSafeAreaAdaptationAction: { _targetRectTransform: { at: . }, _rootCanvasRectTransform: { at: .. } }
            """);
        var device = stage.Host.Host.Services.Device;
        device.SafeArea = new Rect(100, 0, 1500, 900);
        var rect = stage.Show<RectTransform>();
        // The canvas is 1600 x 900, so its centre is (800, 450). The safe area spans x from 100 to
        // 1600 with its centre at 850, hence the offset of 50.
        Assert.Equal((new Vector2(1500, 900), new Vector2(50, 0)), (rect.Size, rect.AnchoredPosition));
        Assert.False(RectTransformHelper.IsAboveBottomBounds(rect, rect.Canvas!.Rectangle));

        // Changed while the widget is shown. The centre is now at y = 40 + 430 = 470, which is 20
        // above that of the canvas, and the bottom edge no longer touches the canvas bounds.
        device.SafeArea = new Rect(0, 40, 1600, 860);
        stage.Host.Run();
        Assert.Equal((new Vector2(1600, 860), new Vector2(0, 20)), (rect.Size, rect.AnchoredPosition));
        Assert.True(RectTransformHelper.IsAboveBottomBounds(rect, rect.Canvas.Rectangle));
    }

    private static WidgetStage Stage(string specification, string action) => new($$"""
        rect: fill,
        components: [{ type: ScreenAdaptationController, _adaptationStrategies: [{ _screenSpecification: {{specification}}, _actions: [{ {{action}} }] }] }]
        """);
}
