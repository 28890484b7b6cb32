/*
 * Checks each GlobalCameraConfig among the content assets and reports the first fault that
 * FindError meets, so a config with several faults shows them one at a time.
 */
using Korvex.Engine.Content;

namespace Korvex.Vantor.Core.Cameras.Config;

/// <summary>Reports camera settings that would leave the player stuck.</summary>
internal sealed class CameraConfigRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is GlobalCameraConfig config && FindError(config) is { } fault) check.Report(entry, fault);
        }
    }

    private static string? FindError(GlobalCameraConfig config)
    {
        if (config is { PinchScaleThreshold: >= 1f } or { PinchSwapThreshold: >= 1f }) return "a pinch threshold of 1 or more prevents zooming out";
        // Passing this also proves ZoomMin <= ZoomMax, which Math.Clamp in the controller's
        // ClampZoom needs to avoid throwing.
        if (config.ZoomMin > config.StructureEditViewZoomValue || config.ZoomMax < config.StructureEditViewZoomValue)
            return $"the zoom at structures, {config.StructureEditViewZoomValue}, lies outside the range";
        // Equal limits fail too, because the pan code divides by TiltMax - TiltMin.
        return config.TiltMin <= 0f || config.TiltMax >= 90f || config.TiltMin >= config.TiltMax
            ? "the tilt range must be increasing and between 0 and 90 degrees"
            : null;
    }
}
