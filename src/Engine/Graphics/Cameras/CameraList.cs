namespace Korvex.Engine.Graphics;

/// <summary>
/// The enabled cameras and their views. Cameras with a render texture come first, then those that draw to the window. An overlay
/// is drawn only with its base camera.
/// </summary>
public sealed class CameraList
{
    private static readonly HostValue<CameraList> _current = new(static () => new CameraList());

    private readonly List<Camera> _cameras = [];
    private readonly List<CameraView> _views = [];
    private Camera? _progressive;

    public static CameraList Current => _current.Value;

    /// <summary>The enabled cameras, in the order in which they were enabled.</summary>
    public IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>This frame's views of the base cameras in draw order, each with its overlays.</summary>
    public IReadOnlyList<CameraView> Views => _views;

    /// <summary>A camera's view in this frame; null if it is not rendering.</summary>
    public CameraView? ViewOf(Camera camera)
    {
        foreach (var view in _views)
        {
            if (ReferenceEquals(view.Camera, camera)) return view;
            foreach (var overlay in view.Overlays)
                if (ReferenceEquals(overlay.Camera, camera)) return overlay;
        }

        return null;
    }

    /// <summary>
    /// The camera that has run with a progressive target since the last call, if any. The host may skip drawing frames, so a
    /// camera that runs only briefly could be missing from every <see cref="Views"/> that is drawn.
    /// </summary>
    public Camera? TakeProgressive()
    {
        var camera = _progressive;
        _progressive = null;
        return camera;
    }

    internal void Add(Camera camera) => _cameras.Add(camera);

    internal void Remove(Camera camera) => _cameras.Remove(camera);

    internal void CullAll()
    {
        MovedRenderers.Current.PlaceAll();
        DrawnWorld.Current.Refresh();
        _views.Clear();
        if (EngineObject.IsMissing(_progressive)) _progressive = null;
        CullAll(toTextures: true);
        CullAll(toTextures: false);
    }

    internal static void Cull(Camera camera)
    {
        camera.FrameView.Cull();
        camera.FrameView.Overlays.Clear();
        foreach (var overlay in camera.Overlays)
        {
            if (EngineObject.IsMissing(overlay) || !overlay.IsActiveAndEnabled || overlay.IsPendingDestroy) continue;
            overlay.FrameView.Cull();
            camera.FrameView.Overlays.Add(overlay.FrameView);
        }
    }

    private void CullAll(bool toTextures)
    {
        foreach (var camera in _cameras)
        {
            if (camera.RenderKind != CameraKind.Base || camera.IsPendingDestroy) continue;
            // A camera whose render texture was destroyed must not fall back to drawing to the window.
            if (camera.Target is { IsDestroyed: true } || camera.Target is null == toTextures) continue;
            if (camera.Target is { IsProgressive: true })
            {
                _progressive = camera;
                continue;
            }

            Cull(camera);
            _views.Add(camera.FrameView);
        }
    }
}
