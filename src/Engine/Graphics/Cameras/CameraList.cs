namespace Korvex.Engine.Graphics;

/// <summary>
/// The cameras that are switched on, and what each of them sees. Pictures come first, then the window's cameras; an
/// overlay is drawn with its base or not at all.
/// </summary>
public sealed class CameraList
{
    private static readonly HostValue<CameraList> _current = new(static () => new CameraList());

    private readonly List<Camera> _cameras = [];
    private readonly List<CameraView> _views = [];

    public static CameraList Current => _current.Value;

    /// <summary>Switched on, in the order in which that happened.</summary>
    public IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>The base cameras' views of this frame in drawing order, each with its overlays.</summary>
    public IReadOnlyList<CameraView> Views => _views;

    /// <summary>What a camera sees in this frame; null when it draws nothing.</summary>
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

    internal void Add(Camera camera) => _cameras.Add(camera);

    internal void Remove(Camera camera) => _cameras.Remove(camera);

    internal void LookAll()
    {
        MovedRenderers.Current.PlaceAll();
        DrawnWorld.Current.Refresh();
        _views.Clear();
        LookAll(intoPictures: true);
        LookAll(intoPictures: false);
    }

    internal static void Look(Camera camera)
    {
        camera.Seen.Look();
        camera.Seen.Overlays.Clear();
        foreach (var overlay in camera.Overlays)
        {
            if (EngineObject.IsMissing(overlay) || !overlay.IsActiveAndEnabled || overlay.IsDoomed) continue;
            overlay.Seen.Look();
            camera.Seen.Overlays.Add(overlay.Seen);
        }
    }

    private void LookAll(bool intoPictures)
    {
        foreach (var camera in _cameras)
        {
            if (camera.RenderKind != CameraKind.Base || camera.IsDoomed) continue;
            // One whose picture was released draws nothing; it must not appear on the window all of a sudden.
            if (camera.Target is { IsDestroyed: true } || camera.Target is null == intoPictures) continue;
            Look(camera);
            _views.Add(camera.Seen);
        }
    }
}
