/*
 * Holds the references that belong to one loaded scene. The area and the instancer are fixed at
 * construction, while the cameras and their configuration stay null until the setters are called.
 * Those setters exist only on this class, so code that holds the interface can read the references
 * but not replace them.
 */
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Scenario.Adapters;

namespace Korvex.Vantor.Global.ViewReference;

/// <inheritdoc/>
public sealed class ViewReferenceContainer(IAreaAdapter buildableArea, SceneEntityInstancer sceneEntityInstancer) : IViewReferenceContainer
{
    private readonly SceneEntityInstancer _sceneEntityInstancer = sceneEntityInstancer;

    public Camera? RaycastCamera { get; private set; }

    public Camera? DioramaCamera { get; private set; }

    public Camera? ScreenshotCamera { get; private set; }

    public Camera? BuildCamera { get; private set; }

    public GlobalCameraConfig? GlobalCameraConfig { get; private set; }

    public IAreaAdapter AreaBounds { get; } = buildableArea;

    public ISceneEntityInstancer SceneEntityInstancer => _sceneEntityInstancer;

    /// <summary>
    /// Like the other setters, overwrites any earlier value.
    /// </summary>
    public void SetRaycastCamera(Camera camera) => RaycastCamera = camera;

    public void SetDioramaCamera(Camera camera) => DioramaCamera = camera;

    public void SetScreenshotCamera(Camera camera) => ScreenshotCamera = camera;

    public void SetBuildCamera(Camera camera) => BuildCamera = camera;

    public void SetGlobalCameraConfig(GlobalCameraConfig config) => GlobalCameraConfig = config;
}
