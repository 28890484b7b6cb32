/*
 * Drives a snapping scroll view by drags, wheel steps and direct calls, and checks where it rests
 * and what it reports. The stage holds a 200 x 200 view on content of 1000 x 1000, so five
 * elements lie 200 pixels apart and element n rests at n / 4 of the scroll range. Movements take
 * several frames, so the tests run the host after each one before they look at the result.
 */
using System.Numerics;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class SnappingScrollRectTests
{
    private const string Horizontal = "_horizontal: true, _vertical: false";

    /// <summary>
    /// All rows start on element 1, at 200 pixels. A drag of -80 ends at 280, nearest to element 1,
    /// and one of -130 at 330, nearest to element 2. The same -130 within 0.1 s counts as a swipe
    /// and goes one further, to 3.
    /// </summary>
    [Theory]
    [InlineData(Horizontal, -80, 0, 0.5f, 1)]
    [InlineData(Horizontal, -130, 0, 0.5f, 2)]
    [InlineData(Horizontal, -130, 0, 0.1f, 3)] // a swipe goes on from the nearest element
    [InlineData(Horizontal, -60, 0, 0.1f, 1)] // too short for a swipe
    [InlineData(Horizontal + ", _limitOverDrag: true", -500, 0, 1, 2)]
    [InlineData(Horizontal + ", _interactable: false", -300, 0, 1, 1)]
    [InlineData("_vertical: true", 0, 250, 0.5f, 2)]
    public void A_drag_comes_to_rest_on_an_element(string fields, float x, float y, float seconds, int expected)
    {
        using var stage = Stage(fields, children: 5);
        var scroll = stage.Show<SnappingScrollRect>();
        scroll.SetTo(1);

        stage.Host.Ui.Drag("Widget", new Vector2(x, y), seconds);
        stage.Host.Run(40);

        Assert.Equal(expected, scroll.CurrentElement);
        // The vertical position runs from 1 at the first element down to 0 at the last, hence the
        // mirrored expectation.
        Assert.Equal(scroll.Vertical ? 1 - expected / 4f : expected / 4f, scroll.DirectionalNormalizedPosition, 0.001f);
    }

    [Fact]
    public void A_glide_reports_its_target_the_elements_on_the_way_and_its_end()
    {
        using var stage = Stage(Horizontal, children: 5);
        var scroll = stage.Show<SnappingScrollRect>();
        var events = new List<string>();
        scroll.OnScrollStarted.AddListener(index => events.Add($"to {index}"));
        scroll.OnFocusChanged.AddListener(index => events.Add($"at {index}"));
        scroll.OnScrollFinished.AddListener(index => events.Add($"done {index}"));

        scroll.GoTo(2);
        stage.Host.Run(40);
        // A positive wheel step goes back by one element, here from 2 to 1.
        scroll.OnWheel(1);
        stage.Host.Run(40);

        Assert.Equal(["to 2", "at 1", "at 2", "done 2", "to 1", "at 1", "done 1"], events);
    }

    [Fact]
    public void A_glide_is_as_fast_at_any_frame_rate()
    {
        // Both calls simulate 0.1 s of the 0.5 s glide, cut into 3 or 24 frames, each on a stage
        // of its own.
        float PositionAfterATenth(int frames)
        {
            using var stage = Stage(Horizontal, children: 5);
            var scroll = stage.Show<SnappingScrollRect>();
            scroll.GoTo(4);
            stage.Host.Run(frames, 0.1f / frames);
            return scroll.DirectionalNormalizedPosition;
        }

        Assert.Equal(PositionAfterATenth(3), PositionAfterATenth(24), 0.1f);
    }

    /// <summary>
    /// With no children a single warning is logged for the whole sequence; one child is valid and
    /// logs none. The position has to be exactly 0 although there is no distance to scroll, so NaN
    /// would fail as well.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void Too_few_children_leave_it_at_the_start(int children, int warnings)
    {
        using var stage = Stage(Horizontal, children);
        var scroll = stage.Show<SnappingScrollRect>();

        scroll.SetTo(0);
        scroll.GoTo(0);
        stage.Host.Run(40);

        Assert.Equal((0, 0f, warnings), (scroll.CurrentElement, scroll.DirectionalNormalizedPosition, stage.Log.Lines.Count));
    }

    /// <summary>
    /// With two dollar signs, single braces belong to the YAML and double ones insert values. The
    /// inner string has one dollar sign, so there the doubled braces are the literal ones.
    /// </summary>
    private static WidgetStage Stage(string fields, int children) => new($$"""
        rect: { size: [200, 200] },
        components: [Image, { type: SnappingScrollRect, _content: { at: Content }, _snapMovement: { _duration: 0.2 }, _goToMovement: { _duration: 0.5 }, {{fields}} }],
        children: [{ name: Content, rect: { size: [1000, 1000] }, children: [{{string.Join(", ", Enumerable.Range(0, children).Select(static i => $"{{ name: E{i} }}"))}}] }]
        """);
}
