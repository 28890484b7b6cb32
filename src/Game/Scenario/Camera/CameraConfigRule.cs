using Korvex.Engine.Content;

namespace Korvex.Vantor.Core.Cameras.Config;

/// <summary>Finds camera settings with which the player would get stuck.</summary>
internal sealed class CameraConfigRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
        {
            if (asset is GlobalCameraConfig config && FaultOf(config) is { } fault) check.Report(entry, fault);
        }
    }

    private static string? FaultOf(GlobalCameraConfig config)
    {
        if (config is { PinchScaleThreshold: >= 1f } or { PinchSwapThreshold: >= 1f }) return "with a pinch threshold of 1 nobody can zoom out";
        if (config.ZoomMin > config.StructureEditViewZoomValue || config.ZoomMax < config.StructureEditViewZoomValue)
            return $"the zoom at structures, {config.StructureEditViewZoomValue}, lies outside the range";
        return config.TiltMin <= 0f || config.TiltMax >= 90f || config.TiltMin >= config.TiltMax
            ? "the tilt has to rise between 0 and 90 degrees"
            : null;
    }
}
