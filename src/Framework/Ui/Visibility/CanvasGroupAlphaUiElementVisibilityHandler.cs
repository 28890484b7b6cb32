/*
 * Fades an element by moving its canvas group's alpha along the configured curve. Show and Hide
 * await the step function that Fade returns, while SetVisible and SetHidden write the final alpha
 * directly. The requested animation variant has no effect here.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Fades the element's canvas group.</summary>
public sealed class CanvasGroupAlphaUiElementVisibilityHandler : UiElementVisibilityHandler<CanvasGroupAlphaUiElementVisibilityConfig>
{
    protected override async Task Show(UiElement element, UiAnimation? animation, CanvasGroupAlphaUiElementVisibilityConfig config)
    {
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(true);
        // Starts from 0 whatever the current alpha is, unlike Hide.
        await Fade(element, 0, 1, config);
    }

    protected override async Task Hide(UiElement element, UiAnimation? animation, CanvasGroupAlphaUiElementVisibilityConfig config)
    {
        // Starts from the current alpha, so a group that is only partly visible does not jump to
        // full first.
        await Fade(element, element.CanvasGroup!.Alpha, 0, config);
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(false);
    }

    protected override void SetVisible(UiElement element, CanvasGroupAlphaUiElementVisibilityConfig config)
    {
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(true);
        element.CanvasGroup!.Alpha = 1;
    }

    protected override void SetHidden(UiElement element, CanvasGroupAlphaUiElementVisibilityConfig config)
    {
        element.CanvasGroup!.Alpha = 0;
        if (config.DeactivateObjectWhenHidden) element.Owner.SetActive(false);
    }

    /// <summary>Runs one step immediately; the returned function runs one step per frame and is true when done.</summary>
    private static Func<bool> Fade(UiElement element, float from, float to, CanvasGroupAlphaUiElementVisibilityConfig config)
    {
        var group = element.CanvasGroup!;
        var start = Time.ExactSeconds;
        return () =>
        {
            // A destroyed element ends the fade before its group is touched.
            if (EngineObject.IsMissing(element)) return true;
            // Position on the curve: with a duration of 2 seconds and a curve of length 1, half a
            // second gives 0.25. A duration of zero or less gives 1, so the first step is also the
            // last.
            var passed = config.Duration > 0 ? (float)(Time.ExactSeconds - start) * config.Curve.Duration / config.Duration : 1;
            // Fading from 0.6 to 0 with a curve value of 0.25 gives 0.45. The outer clamp keeps a
            // curve that overshoots from leaving the range between both ends.
            group.Alpha = from + (to - from) * Math.Clamp(config.Curve.Evaluate(Math.Clamp(passed, 0, 1)), 0, 1);
            return passed >= 1;
        };
    }
}
