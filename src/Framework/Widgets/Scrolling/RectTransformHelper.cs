/*
 * Tells where one rectangle lies vertically relative to another: the first two tests hold when it
 * is wholly past the named edge, while the last two compare like edges and so also hold when the
 * rectangles overlap.
 */
using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Utilities;

/// <summary>Strict comparisons of the top and bottom edges of two rectangles, in world space.</summary>
public static class RectTransformHelper
{
    public static bool IsBelowBottomBounds(RectTransform transform, RectTransform boundaryRect) => Top(transform) < Bottom(boundaryRect);

    public static bool IsAboveTopBounds(RectTransform transform, RectTransform boundaryRect) => Bottom(transform) > Top(boundaryRect);

    public static bool IsAboveBottomBounds(RectTransform transform, RectTransform boundaryRect) => Bottom(transform) > Bottom(boundaryRect);

    public static bool IsBelowTopBounds(RectTransform transform, RectTransform boundaryRect) => Top(transform) < Top(boundaryRect);

    /// <summary>
    /// The edge is sampled at local x = 0, so on a rotated rectangle other points of it may lie
    /// higher or lower.
    /// </summary>
    private static float Top(RectTransform rect) => rect.Point(new Vector3(0, rect.Rect.YMax, 0)).Y;

    private static float Bottom(RectTransform rect) => rect.Point(new Vector3(0, rect.Rect.YMin, 0)).Y;
}
