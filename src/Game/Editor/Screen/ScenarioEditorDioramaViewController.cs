using System.Collections;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.ScenarioEditor.UI;

/// <summary>Shows the map through the challenge's diorama camera, as a still picture over the world.</summary>
public sealed class ScenarioEditorDioramaViewController : Component, IDioramaViewController, IController
{
    public const int RENDER_TEXTURE_HEIGHT = 1080;

    [Authored] private AspectKeeper _aspectRatioFitter = null!;
    [Authored] private RawImage _renderTextureDioramaShot = null!;

    [Inject] private IViewReferenceContainer _views = null!;

    private Camera _camera = null!;
    private RenderTexture? _texture;

    public void InitializeController(ServiceLocator services) => _camera = _views.DioramaCamera!;

    /// <summary>Takes a new picture each time, in the window's current shape.</summary>
    public void SetVisible(bool visible)
    {
        Dispose();
        if (!visible) return;

        var screen = Vector2.Max(ScreenSizeUtils.ScreenSize, Vector2.One);
        _aspectRatioFitter.Ratio = screen.X / screen.Y;
        _texture = new RenderTexture((int)(screen.X * RENDER_TEXTURE_HEIGHT / screen.Y), RENDER_TEXTURE_HEIGHT) { IsOpaque = true };
        _renderTextureDioramaShot.Texture = _texture;
        _camera.Target = _texture;
        _camera.Enabled = false;
        Owner.SetActive(true);
        StartRoutine(TakePicture());
    }

    public void Dispose()
    {
        Owner.SetActive(false);
        if (!IsMissing(_camera)) _camera.Target = null;
        Destroy(_texture);
        _texture = null;
    }

    /// <summary>Waits a frame, so that the change of view has hidden the building area's outline.</summary>
    private IEnumerator TakePicture()
    {
        yield return null;
        _camera.Render();
    }
}
