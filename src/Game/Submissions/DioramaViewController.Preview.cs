using System.Collections;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>The still picture behind the diorama view: the diorama camera renders into a texture for two frames and is then disabled.</summary>
public sealed partial class DioramaViewController
{
    [Authored] private RawImage _renderTextureDioramaShot = null!;
    [Authored] private AspectKeeper? _previewImageAspectRatioFitter;
    [Authored] private AspectKeeper? _previewFrameAspectRatioFitter;

    /// <summary>Null while there is no preview.</summary>
    private Camera? _dioramaCamera;
    private Camera _screenshotCamera = null!;

    /// <summary>Null while the player builds, when its memory is needed for the building view.</summary>
    private RenderTexture? _preview;
    private Vector2 _fittedSize;
    private RoutineHandle? _cameraStop;

    private static Vector2 ScreenSize => Vector2.Max(ScreenSizeUtils.ScreenSize, Vector2.One);

    /// <summary>Angles are in degrees.</summary>
    public static float VerticalFieldOfViewToHorizontalFieldOfView(float vertical, float aspect) =>
        float.RadiansToDegrees(2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(vertical) / 2) * aspect));

    /// <inheritdoc cref="VerticalFieldOfViewToHorizontalFieldOfView"/>
    public static float HorizontalFieldOfViewToVerticalFieldOfView(float horizontal, float aspect) =>
        VerticalFieldOfViewToHorizontalFieldOfView(horizontal, 1 / aspect);

    private void SetUpPreview()
    {
        if (_viewReferenceContainer is not { DioramaCamera: { } dioramaCamera, ScreenshotCamera: { } screenshotCamera }) return;
        _dioramaCamera = dioramaCamera;
        _screenshotCamera = screenshotCamera;
        _previewFrameAspectRatioFitter?.Ratio = screenshotCamera.Aspect;
        foreach (var image in _screenshotImages) image.Texture = screenshotCamera.Target;
        FitPreview();
        CreatePreviewTexture();
        _renderTextureDioramaShot.Owner.SetActive(_cameraDataReader.GetCameraViewMode() == CameraViewMode.Diorama);
        if (dioramaCamera.Enabled) return;
        _logger.Warn("DioramaCamera is not enabled. Forcing it enabled to ensure moving preview.");
        dioramaCamera.Enabled = true;
    }

    /// <summary>Adapts the diorama camera to the window, also for the flight between the views.</summary>
    private void FitPreview()
    {
        ReleaseTexture();
        _fittedSize = ScreenSize;
        var aspect = _fittedSize.X / _fittedSize.Y;
        _previewImageAspectRatioFitter?.Ratio = aspect;

        // A narrow window keeps the screenshot's horizontal field of view.
        var horizontal = VerticalFieldOfViewToHorizontalFieldOfView(_screenshotCamera.FieldOfView, _screenshotCamera.Aspect);
        _dioramaCamera!.FieldOfView = aspect > _screenshotCamera.Aspect
            ? _screenshotCamera.FieldOfView
            : HorizontalFieldOfViewToVerticalFieldOfView(horizontal, aspect);
    }

    private void CreatePreviewTexture()
    {
        _preview = new RenderTexture(_screenshotCamera.Target!, (int)_fittedSize.X, (int)_fittedSize.Y) { IsOpaque = true, IsProgressive = true };
        _renderTextureDioramaShot.Texture = _preview;
        _dioramaCamera!.Target = _preview;
    }

    private void ReleaseTexture()
    {
        DestroyNow(_preview);
        _preview = null;
    }

    /// <summary>Renders the picture again, or hides it while the player builds.</summary>
    private void RefreshPreview()
    {
        if (IsMissing(_dioramaCamera)) return;
        var isShown = _cameraDataReader.GetCameraViewMode() == CameraViewMode.Diorama;
        _renderTextureDioramaShot.Owner.SetActive(isShown);
        if (!isShown)
        {
            ReleaseTexture();
            return;
        }

        if (_preview is null) CreatePreviewTexture();
        _dioramaCamera.Enabled = true;
        _routineRunner.StopRoutine(_cameraStop);
        _cameraStop = _routineRunner.StartRoutine(StopCameraDelayed(_dioramaCamera));
    }

    private static IEnumerator StopCameraDelayed(Camera camera)
    {
        yield return null;
        yield return null;
        if (!IsMissing(camera)) camera.Enabled = false;
    }

    private void ReleasePreview()
    {
        if (_dioramaCamera is null) return;
        _routineRunner.StopRoutine(_cameraStop);
        _dioramaCamera.Target = null;
        _dioramaCamera = null;
        ReleaseTexture();
    }
}
