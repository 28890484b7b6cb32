/*
 * Computes a scroll position from world-space geometry: the distance between the element's centre
 * and a point of the viewport becomes a share of the hidden content length, which is added to the
 * current position. The single-axis getters take one component of that result. The ScrollTo
 * methods assign it at once, without a motion.
 */
using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Utilities;

/// <summary>Scrolls an element of a scroll view into view. Alignments other than the centre need a viewport pivot at a corner.</summary>
public static class ScrollRectExtensions
{
    private const float Center = 0.5f;

    /// <summary>The normalized position that puts the element's centre at the alignment point; the centre by default.</summary>
    public static Vector2 GetScrollPositionForElement(this ScrollView scrollRect, RectTransform element, Vector2? centerAlignment = null)
    {
        var viewport = scrollRect.Viewport;
        var viewportScale = viewport.Scale.AsVector2();
        var elementPoint = element.Position.AsVector2() + element.Rect.Center * element.Scale.AsVector2();
        // Doubling the offset from pivot to centre spans the whole viewport: with the pivot at 0
        // and a width of 200, alignment 0.5 gives 100 and alignment 1 gives 200. With a centred
        // pivot the offset is zero and the alignment has no effect.
        var viewportPoint = viewport.Position.AsVector2() + 2 * (centerAlignment ?? new Vector2(Center)) * viewport.Rect.Center * viewportScale;
        var distance = (elementPoint - viewportPoint) / viewportScale;
        var hidden = (scrollRect.Content ?? viewport).Size - viewport.Size;
        // With 1000 units of content in a viewport of 200, 800 are hidden, so an element 80 units
        // away shifts the position by 0.1. An axis whose content fits keeps its position, which
        // also avoids dividing by zero.
        var delta = new Vector2(hidden.X > 0 ? distance.X / hidden.X : 0, hidden.Y > 0 ? distance.Y / hidden.Y : 0);
        return Vector2.Clamp(scrollRect.NormalizedPosition + delta, Vector2.Zero, Vector2.One);
    }

    public static float GetVerticalScrollPositionForElement(this ScrollView scrollRect, RectTransform element, float centerAlignment) =>
        scrollRect.GetScrollPositionForElement(element, new Vector2(Center, centerAlignment)).Y;

    public static float GetHorizontalScrollPositionForElement(this ScrollView scrollRect, RectTransform element, float centerAlignment) =>
        scrollRect.GetScrollPositionForElement(element, new Vector2(centerAlignment, Center)).X;

    public static void ScrollToElement(this ScrollView scrollRect, RectTransform element, Vector2? centerAlignment = null) =>
        scrollRect.NormalizedPosition = scrollRect.GetScrollPositionForElement(element, centerAlignment);

    public static void ScrollToElementVertical(this ScrollView scrollRect, RectTransform element, float centerAlignment) =>
        scrollRect.VerticalNormalizedPosition = scrollRect.GetVerticalScrollPositionForElement(element, centerAlignment);

    public static void ScrollToElementHorizontal(this ScrollView scrollRect, RectTransform element, float centerAlignment) =>
        scrollRect.HorizontalNormalizedPosition = scrollRect.GetHorizontalScrollPositionForElement(element, centerAlignment);
}
