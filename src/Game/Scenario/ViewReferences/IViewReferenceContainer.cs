using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Scenario.Adapters;

namespace Korvex.Vantor.Global.ViewReference;

/// <summary>Provides references into the loaded scenario. Its cameras are null in a scene without a camera controller.</summary>
public interface IViewReferenceContainer : IGlobalService
{
    /// <summary>The camera used to raycast touches while building.</summary>
    Camera? RaycastCamera { get; }

    ISceneEntityInstancer SceneEntityInstancer { get; }

    IAreaAdapter AreaBounds { get; }

    Camera? DioramaCamera { get; }

    /// <summary>Takes the screenshot of a finished design.</summary>
    Camera? ScreenshotCamera { get; }

    Camera? BuildCamera { get; }

    GlobalCameraConfig? GlobalCameraConfig { get; }
}
