using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Gathers the graphics below it and has a place in the drawing order. One at the root of its tree sizes itself after the
/// window; nested ones have their own layer and order and vanish with a disabled one above them.
/// </summary>
[SingleOnObject]
public sealed class Canvas : Component
{
    private const float WorldPixelsPerUnit = 2;

    [Authored] private CanvasKind _kind;
    [Authored] private string _sortingLayer = "UiLayer_0";
    [Authored] private int _sortingOrder;
    [Authored] private float _planeDistance = 100;
    [Authored] private Camera? _camera;
    [Authored] private Vector2 _referenceSize = new(1920, 1080);
    private readonly List<Graphic> _graphics = [];
    private readonly CanvasPicture _picture = new();
    private bool _listDirty = true;
    private PixelScale _pixels;
    private int _atlas;

    /// <summary>For a nested canvas its root's.</summary>
    public CanvasKind RenderKind
    {
        get => Root._kind;
        set
        {
            _kind = value;
            Redo();
        }
    }

    public string SortingLayer
    {
        get => _sortingLayer;
        set
        {
            if (Change(ref _sortingLayer, value)) CanvasList.MarkOrderDirty();
        }
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            if (Change(ref _sortingOrder, value)) CanvasList.MarkOrderDirty();
        }
    }

    /// <summary>Matters only to what is tested for depth.</summary>
    public float PlaneDistance
    {
        get => _planeDistance;
        set
        {
            if (Change(ref _planeDistance, value)) Redo();
        }
    }

    /// <summary>The camera that shows it; an overlay has none.</summary>
    public Camera? Camera
    {
        get => Root is var root && root._kind == CanvasKind.Overlay ? null : root._camera;
        set
        {
            _camera = value;
            Redo();
        }
    }

    /// <summary>The window's height always holds this height; the width follows the window.</summary>
    public Vector2 ReferenceSize
    {
        get => _referenceSize;
        set
        {
            _referenceSize = value;
            Redo();
        }
    }

    public RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>The next canvas above; null at the root.</summary>
    public Canvas? Above => Owner.Transform is RectTransform rect ? rect.ParentRect?.Inherited.Canvas : null;

    public bool IsRoot => Above is null;

    public Canvas Root
    {
        get
        {
            var at = this;
            while (at.Above is { } above) at = above;
            return at;
        }
    }

    /// <summary>Pixels a unit.</summary>
    public float ScaleFactor => MathF.Abs(Root.Transform.LocalScale.Y);

    /// <summary>How finely letters and drawings are made. One in the scene is seen from a town's distance.</summary>
    public float PixelsPerUnit => RenderKind == CanvasKind.World ? WorldPixelsPerUnit : _pixels.Value(ScaleFactor);

    /// <summary>It and all canvases above it are on.</summary>
    public bool IsShown => IsActiveAndEnabled && !IsDoomed && (Above?.IsShown ?? true);

    /// <summary>Place of its layer in the drawing order; overlays lie above all others.</summary>
    public int LayerIndex => SortingLayers.IndexOf(RenderKind == CanvasKind.Overlay ? SortingLayers.Overlay : _sortingLayer);

    /// <summary>Active graphics in drawing order, those of nested canvases left out.</summary>
    public IReadOnlyList<Graphic> Graphics
    {
        get
        {
            if (!_listDirty) return _graphics;
            _listDirty = false;
            _graphics.Clear();
            Collect(Owner, isOwn: true);
            return _graphics;
        }
    }

    /// <summary>Grows whenever something changed that its picture shows; the drawing keeps what it built until then.</summary>
    public int DrawVersion { get; private set; }

    /// <summary>What the renderer draws, brought up to date.</summary>
    public CanvasPicture Picture
    {
        get
        {
            _picture.Update(this);
            return _picture;
        }
    }

    internal void MarkRedraw() => DrawVersion++;

    /// <summary>Once a frame: true after the number of pixels a unit changed, or when the atlas began anew, perhaps while this was off.</summary>
    internal bool IsOutdated()
    {
        var isOutdated = _atlas != UiAtlas.Current.Generation;
        _atlas = UiAtlas.Current.Generation;
        if (RenderKind != CanvasKind.World)
            isOutdated |= _pixels.Follow(ScaleFactor, MathF.Round(MathF.Abs(Transform.Scale.Y) / ScaleFactor, 3));
        return isOutdated;
    }

    internal void MarkListDirty()
    {
        _listDirty = true;
        DrawVersion++;
        CanvasList.MarkOrderDirty();
    }

    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        InheritedUi.Change();
        if (owner.Transform is RectTransform rect) rect.SetOwnCanvas(this);
        else EngineLog.Error("A canvas needs an object with a rectangle.", owner);
    }

    /// <summary>Called by the rectangle whenever it needs its place.</summary>
    internal void Drive(RectTransform rect)
    {
        if (_kind == CanvasKind.World || !IsRoot) return;
        var screen = EngineHost.Current.Services.Device.ScreenSize;
        var scale = MathF.Max(1, screen.Y) / _referenceSize.Y;
        rect.SetDriven(screen * rect.Pivot, _kind == CanvasKind.Camera ? _planeDistance : 0, scale, screen / scale);
        if (_kind == CanvasKind.Camera && !IsMissing(_camera)) FitCamera(_camera, screen);
    }

    /// <summary>One unit of the world is one pixel for the interface's camera, so points convert alike with and without it.</summary>
    private static void FitCamera(Camera camera, Vector2 screen)
    {
        if (!camera.IsOrthographic) return;
        camera.OrthographicSize = screen.Y / 2;
        camera.Transform.SetPositionAndRotation(new Vector3(screen / 2, 0), Quaternion.Identity);
    }

    protected override void OnCreated()
    {
        if (Owner.Transform is not RectTransform)
        {
            Enabled = false;
            return;
        }

        CanvasList.Follow(this);
        Redo();
    }

    protected override void OnDestroyed() => CanvasList.Unfollow(this);

    protected override void OnEnabled()
    {
        CanvasList.Add(this);
        Switched();
    }

    protected override void OnDisabled()
    {
        CanvasList.Remove(this);
        Switched();
    }

    private void Switched()
    {
        InheritedUi.Change();
        MarkListDirty();
        if (Above is { } above) above.MarkListDirty();
        Notices.SendBelow(Owner, Hooks.CanvasSwitched);
    }

    private void Redo()
    {
        if (Owner?.Transform is RectTransform rect) rect.RedoDriven();
        CanvasList.MarkOrderDirty();
    }

    private void Collect(SceneObject from, bool isOwn)
    {
        if (!from.IsActiveInHierarchy) return;
        var first = _graphics.Count;
        for (var i = 0; i < from.Components.Count; i++)
        {
            var component = from.Components[i];
            if (!isOwn && component is Canvas { IsDoomed: false })
            {
                _graphics.RemoveRange(first, _graphics.Count - first);
                return;
            }

            if (component is Graphic { Enabled: true, IsDoomed: false } graphic) _graphics.Add(graphic);
        }

        for (var i = 0; i < from.Children.Count; i++) Collect(from.Children[i], isOwn: false);
    }
}
