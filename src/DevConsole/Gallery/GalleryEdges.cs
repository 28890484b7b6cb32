/*
 * Sets the height of one rectangle and names its position against a boundary in a label. The text
 * is worked out once at start and again after each MoveTo, not per frame.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.Utilities;

namespace Korvex.Quendel.DevCon.Gallery;

/// <summary>Moves a rectangle vertically and shows where <see cref="RectTransformHelper"/> finds it against a boundary.</summary>
public sealed class GalleryEdges : Component
{
    [Authored] private RectTransform _moving = null!;
    [Authored] private RectTransform _boundary = null!;
    [Authored] private Label _result = null!;

    public void MoveTo(float height)
    {
        _moving.AnchoredPosition = _moving.AnchoredPosition with { Y = height };
        _result.Text = Describe();
    }

    protected override void OnStarted() => _result.Text = Describe();

    private string Describe()
    {
        if (RectTransformHelper.IsAboveTopBounds(_moving, _boundary)) return "Above";
        if (RectTransformHelper.IsBelowBottomBounds(_moving, _boundary)) return "Below";
        // The two returns above have ruled out "Above" and "Below", so a rectangle that fails
        // either of these tests is reported as on the edge.
        var isInside = RectTransformHelper.IsBelowTopBounds(_moving, _boundary) && RectTransformHelper.IsAboveBottomBounds(_moving, _boundary);
        return isInside ? "Inside" : "On the edge";
    }
}
