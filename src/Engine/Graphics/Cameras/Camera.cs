using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>How a camera clears its target before drawing.</summary>
public enum ClearMode
{
    Sky,
    Color,
    DepthOnly,
}

/// <summary>A base camera renders the target; overlay cameras draw on top of it.</summary>
public enum CameraKind
{
    Base,
    Overlay,
}

/// <summary>
/// Renders the scene along its object's forward direction. The view matrix uses only world position and rotation, so a scaled
/// parent moves the camera but never distorts the image.
/// </summary>
public sealed class Camera : Component
{
    [Authored] private float _fieldOfView = 60;

    /// <summary>Below this aspect ratio the vertical field of view grows, so that the horizontal one stays the same.</summary>
    [Authored] private float _minAspect;

    [Authored] private bool _orthographic;
    [Authored] private float _orthographicSize = 5;
    [Authored] private float _near = 0.3f;
    [Authored] private float _far = 1000;
    [Authored] private int _layerMask = -1;
    [Authored] private ClearMode _clearMode;
    [Authored] private Color _background = Color.Black;
    [Authored] private CameraKind _kind;
    [Authored] private bool _isMain;
    [Authored] private List<Camera> _overlays = [];
    private float? _aspect;
    private CameraView? _view;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get => _fieldOfView; set => _fieldOfView = value; }

    public bool IsOrthographic { get => _orthographic; set => _orthographic = value; }

    /// <summary>Half the height of the orthographic view volume.</summary>
    public float OrthographicSize { get => _orthographicSize; set => _orthographicSize = value; }

    public float Near { get => _near; set => _near = value; }

    public float Far { get => _far; set => _far = value; }

    public int LayerMask { get => _layerMask; set => _layerMask = value; }

    public ClearMode ClearMode { get => _clearMode; set => _clearMode = value; }

    public Color Background { get => _background; set => _background = value; }

    public CameraKind RenderKind { get => _kind; set => _kind = value; }

    public bool IsMain { get => _isMain; set => _isMain = value; }

    /// <summary>Drawn on top of this camera, in order, while this camera is rendering.</summary>
    public List<Camera> Overlays => _overlays;

    /// <summary>Null draws to the window.</summary>
    public RenderTexture? Target { get; set; }

    public float Aspect
    {
        get => _aspect ?? TargetSize.X / Math.Max(1, TargetSize.Y);
        set => _aspect = value;
    }

    public Vector2 TargetSize => IsMissing(Target)
        ? EngineHost.Current.Services.Device.ScreenSize
        : new Vector2(Target.Width, Target.Height);

    /// <summary>The world-to-view matrix, for row vectors, with z forward.</summary>
    public Matrix4x4 View => Matrix4x4.CreateTranslation(-Transform.Position) *
                             Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation));

    /// <summary>The projection matrix, with OpenGL's depth range of -1 to 1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            if (_orthographic)
            {
                var height = 1 / _orthographicSize;
                return new Matrix4x4(height / Aspect, 0, 0, 0, 0, height, 0, 0, 0, 0, 2 / (_far - _near), 0, 0, 0,
                    -(_far + _near) / (_far - _near), 1);
            }

            var scale = 1 / HalfHeight;
            return new Matrix4x4(scale / Aspect, 0, 0, 0, 0, scale, 0, 0, 0, 0, (_far + _near) / (_far - _near), 1, 0, 0,
                -2 * _far * _near / (_far - _near), 0);
        }
    }

    /// <summary>
    /// False while a camera draws the first picture of its progressive texture. Behind a loading screen, wait for it before the texture
    /// is shown.
    /// </summary>
    public static bool HasFirstPicture => !EngineHost.Current.Graphics.IsDrawingFirstPicture;

    /// <summary>The first active camera flagged as main, else the first that draws to the window; null if there is none.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (var camera in CameraList.Current.Cameras)
            {
                if (camera.IsPendingDestroy) continue;
                if (camera.IsMain) return camera;
                if (first is null && camera.Target is null) first = camera;
            }

            return first;
        }
    }

    internal CameraView FrameView => _view ??= new CameraView(this);

    /// <summary>Half the height of the perspective view at distance 1.</summary>
    private float HalfHeight => MathF.Tan(float.DegreesToRadians(_fieldOfView) / 2) * MathF.Max(1, _minAspect / MathF.Max(Aspect, 0.01f));

    /// <summary>Renders into the target immediately, even if the camera is disabled.</summary>
    public void Render()
    {
        if (IsMissing(Target))
        {
            EngineLog.Error("Only a camera with a render texture can render on demand.", this);
            return;
        }

        MovedRenderers.Current.PlaceAll();
        DrawnWorld.Current.Refresh();
        EngineHost.Current.Graphics.Render(Cull());
    }

    /// <summary>Collects what the camera sees now, even if it is disabled.</summary>
    public CameraView Cull()
    {
        CameraList.Cull(this);
        return FrameView;
    }

    /// <summary>Returns the target pixel (origin bottom-left) in x and y, and the view depth in z.</summary>
    public Vector3 WorldToScreen(Vector3 world)
    {
        var viewPoint = Vector3.Transform(world, View);
        var clip = Vector4.Transform(new Vector4(viewPoint, 1), Projection);
        var size = TargetSize;
        var w = clip.W == 0 ? 1e-6f : clip.W;
        return new Vector3((clip.X / w + 1) * 0.5f * size.X, (clip.Y / w + 1) * 0.5f * size.Y, viewPoint.Z);
    }

    /// <summary>The ray through a pixel, starting on the near plane.</summary>
    public (Vector3 Origin, Vector3 Direction) ScreenRay(Vector2 pixel)
    {
        var size = TargetSize;
        var x = pixel.X / size.X * 2 - 1;
        var y = pixel.Y / size.Y * 2 - 1;
        if (_orthographic)
            return (Transform.Position + Transform.Direction(new Vector3(x * _orthographicSize * Aspect, y * _orthographicSize, _near)),
                Transform.Forward);
        var tan = HalfHeight;
        var direction = new Vector3(x * tan * Aspect, y * tan, 1);
        return (Transform.Position + Transform.Direction(direction * _near), Vectors.Normalize(Transform.Direction(direction)));
    }

    protected override void OnEnabled() => CameraList.Current.Add(this);

    protected override void OnDisabled() => CameraList.Current.Remove(this);
}
