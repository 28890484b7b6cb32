using Korvex.Engine.Input;
using Korvex.Vantor.Core.Submissions.Controllers;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.ScenarioEditor.UI;

/// <summary>
/// Shows the map through the challenge's diorama camera, and lets the maker pose that camera with the same buttons as the building
/// view's. It turns around the point on the ground in the middle of the view.
/// </summary>
public sealed class ScenarioEditorDioramaViewController : Component, IDioramaViewController, IController
{
    public const int RENDER_TEXTURE_HEIGHT = 1080;

    private const float DegreesPerPixel = 0.25f;
    private const float ZoomPerNotch = 0.9f;

    /// <summary>In degrees. A level view has no middle on the ground.</summary>
    private const float MinTilt = 5;

    private const float MaxTilt = 89;
    private const float MinDistance = 60;
    private const float MaxDistance = 1000;

    [Authored] private AspectKeeper _aspectRatioFitter = null!;
    [Authored] private RawImage _renderTextureDioramaShot = null!;

    [Inject] private IViewReferenceContainer _views = null!;

    private Camera _camera = null!;
    private RenderTexture? _texture;
    private Vector2 _screenSize;
    private MouseButton? _dragButton;
    private Vector2 _lastPointer;

    private bool IsPointerOverPicture => EventSystem.Current.Hits is [var top, ..] && top.Object.IsWithin(Owner);

    public void InitializeController(ServiceLocator services) => _camera = _views.DioramaCamera!;

    public void SetVisible(bool visible)
    {
        Dispose();
        if (!visible) return;

        CreateTexture();
        _dragButton = null;
        Owner.SetActive(true);
    }

    public void Dispose()
    {
        Owner.SetActive(false);
        ReleaseTexture();
    }

    protected override void OnUpdate()
    {
        if (ScreenSizeUtils.ScreenSize != _screenSize)
        {
            ReleaseTexture();
            CreateTexture();
        }

        var pointer = PlayerInput.Pointer;
        var moved = pointer - _lastPointer;
        _lastPointer = pointer;
        if (_dragButton is { } button)
        {
            if (!PlayerInput.IsHeld(button)) _dragButton = null;
            else if (moved != Vector2.Zero) Drag(button, moved);
        }
        else if (IsPointerOverPicture)
        {
            if (PlayerInput.WentDown(MouseButton.Right)) _dragButton = MouseButton.Right;
            else if (PlayerInput.WentDown(MouseButton.Middle)) _dragButton = MouseButton.Middle;
            if (PlayerInput.Wheel != 0) Pose(Vector3.Zero, Vector2.Zero, MathF.Pow(ZoomPerNotch, PlayerInput.Wheel));
        }
    }

    private void CreateTexture()
    {
        _screenSize = ScreenSizeUtils.ScreenSize;
        var size = Vector2.Max(_screenSize, Vector2.One);
        _aspectRatioFitter.Ratio = size.X / size.Y;
        _texture = new RenderTexture((int)(size.X * RENDER_TEXTURE_HEIGHT / size.Y), RENDER_TEXTURE_HEIGHT) { IsOpaque = true, IsProgressive = true };
        _renderTextureDioramaShot.Texture = _texture;
        _camera.Target = _texture;
    }

    private void ReleaseTexture()
    {
        if (!IsMissing(_camera)) _camera.Target = null;
        Destroy(_texture);
        _texture = null;
    }

    private void Drag(MouseButton button, Vector2 moved)
    {
        if (button == MouseButton.Middle)
        {
            Pose(Vector3.Zero, new Vector2(-moved.Y, moved.X) * DegreesPerPixel, zoom: 1);
            return;
        }

        // The ground in the middle of the view follows the pointer.
        var view = _camera.Transform;
        var metresPerPixel = 2 * DistanceToMiddle() * MathF.Tan(float.DegreesToRadians(_camera.FieldOfView / 2)) / _screenSize.Y;
        var ahead = Vectors.Normalize(view.Forward with { Y = 0 }) / MathF.Sin(float.DegreesToRadians(view.Euler.X));
        Pose((view.Right * moved.X + ahead * moved.Y) * -metresPerPixel, Vector2.Zero, zoom: 1);
    }

    /// <param name="shift">Moves the middle of the view.</param>
    /// <param name="turn">Changes tilt and heading, in degrees.</param>
    /// <param name="zoom">Scales the distance.</param>
    private void Pose(Vector3 shift, Vector2 turn, float zoom)
    {
        var view = _camera.Transform;
        var distance = DistanceToMiddle();
        var middle = view.Position + view.Forward * distance + shift;
        var angles = view.Euler;
        view.Rotation = Rotations.Euler(Math.Clamp(angles.X + turn.X, MinTilt, MaxTilt), angles.Y + turn.Y, 0);
        view.Position = middle - view.Forward * Math.Clamp(distance * zoom, MinDistance, MaxDistance);
    }

    /// <summary>Along the view to the level of the buildable ground.</summary>
    private float DistanceToMiddle()
    {
        var view = _camera.Transform;
        return view.Forward.Y < 0 ? Math.Clamp(view.Position.Y / -view.Forward.Y, MinDistance, MaxDistance) : MaxDistance;
    }
}
