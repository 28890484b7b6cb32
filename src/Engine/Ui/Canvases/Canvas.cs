using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Collects the graphics below it and has a position in the draw order. A root canvas sizes itself to the window; a nested one
/// has its own sorting layer and order, and is hidden when an ancestor canvas is disabled.
/// </summary>
[SingleOnObject]
public sealed class Canvas : Component
{
    /// <summary>The narrowest window that screens are laid out for.</summary>
    private const float NarrowestAspect = 4f / 3;

    private const float WorldPixelsPerUnit = 2;

    [Authored] private CanvasKind _kind;
    [Authored] private string _sortingLayer = "UiLayer_0";
    [Authored] private int _sortingOrder;
    [Authored] private float _planeDistance = 100;
    [Authored] private Camera? _camera;
    [Authored] private Vector2 _referenceSize = new(1920, 1080);
    private readonly List<Graphic> _graphics = [];
    private readonly CanvasGeometry _geometry = new();
    private bool _listDirty = true;
    private PixelScale _pixelScale;
    private int _atlasGeneration;

    /// <summary>The render mode. A nested canvas returns that of its root.</summary>
    public CanvasKind RenderKind
    {
        get => Root._kind;
        set
        {
            _kind = value;
            Invalidate();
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

    /// <summary>The distance from the camera. Only affects depth-tested drawing.</summary>
    public float PlaneDistance
    {
        get => _planeDistance;
        set
        {
            if (Change(ref _planeDistance, value)) Invalidate();
        }
    }

    /// <summary>The camera that renders the canvas; null for an overlay.</summary>
    public Camera? Camera
    {
        get => Root is var root && root._kind == CanvasKind.Overlay ? null : root._camera;
        set
        {
            _camera = value;
            Invalidate();
        }
    }

    /// <summary>
    /// The design resolution. The canvas is scaled to match its height to the window; the width follows the aspect ratio.
    /// In a window narrower than 4:3 it keeps the width that it has at 4:3 and grows taller instead.
    /// </summary>
    public Vector2 ReferenceSize
    {
        get => _referenceSize;
        set
        {
            _referenceSize = value;
            Invalidate();
        }
    }

    public RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>The parent canvas; null for a root canvas.</summary>
    public Canvas? ParentCanvas => Owner.Transform is RectTransform rect ? rect.ParentRect?.Inherited.Canvas : null;

    public bool IsRoot => ParentCanvas is null;

    public Canvas Root
    {
        get
        {
            var at = this;
            while (at.ParentCanvas is { } parent) at = parent;
            return at;
        }
    }

    /// <summary>Pixels per canvas unit.</summary>
    public float ScaleFactor => MathF.Abs(Root.Transform.LocalScale.Y);

    /// <summary>The resolution at which glyphs and SVG sprites are rasterized. World canvases use a fixed value.</summary>
    public float PixelsPerUnit => RenderKind == CanvasKind.World ? WorldPixelsPerUnit : _pixelScale.Value(ScaleFactor);

    /// <summary>True if this canvas and all its ancestor canvases are enabled.</summary>
    public bool IsShown => IsActiveAndEnabled && !IsPendingDestroy && (ParentCanvas?.IsShown ?? true);

    /// <summary>The index of its sorting layer in the draw order; overlays come last.</summary>
    public int LayerIndex => SortingLayers.IndexOf(RenderKind == CanvasKind.Overlay ? SortingLayers.Overlay : _sortingLayer);

    /// <summary>The active graphics in draw order, excluding those of nested canvases.</summary>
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

    /// <summary>Incremented on every visible change; the batched geometry is cached until then.</summary>
    public int DrawVersion { get; private set; }

    /// <summary>The up-to-date batched geometry for the renderer.</summary>
    public CanvasGeometry Geometry
    {
        get
        {
            _geometry.Update(this);
            return _geometry;
        }
    }

    internal void MarkRedraw() => DrawVersion++;

    /// <summary>Call once per frame. True if the pixel scale changed or the atlas was reset, even while this canvas was disabled.</summary>
    internal bool IsOutdated()
    {
        var isOutdated = _atlasGeneration != UiAtlas.Current.Generation;
        _atlasGeneration = UiAtlas.Current.Generation;
        if (RenderKind != CanvasKind.World)
            isOutdated |= _pixelScale.Follow(ScaleFactor, MathF.Round(MathF.Abs(Transform.Scale.Y) / ScaleFactor, 3));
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
        InheritedUi.Invalidate();
        if (owner.Transform is RectTransform rect) rect.SetOwnCanvas(this);
        else EngineLog.Error("A canvas needs an object with a RectTransform.", owner);
    }

    /// <summary>Sets a root canvas's position, scale and size from the window. Called lazily by its rectangle.</summary>
    internal void Drive(RectTransform rect)
    {
        if (_kind == CanvasKind.World || !IsRoot) return;
        var screen = EngineHost.Current.Services.Device.ScreenSize;
        var minWidth = MathF.Min(_referenceSize.X, _referenceSize.Y * NarrowestAspect);
        var scale = MathF.Min(MathF.Max(1, screen.Y) / _referenceSize.Y, MathF.Max(1, screen.X) / minWidth);
        rect.SetDriven(screen * rect.Pivot, _kind == CanvasKind.Camera ? _planeDistance : 0, scale, screen / scale);
        if (_kind == CanvasKind.Camera && !IsMissing(_camera)) FitCamera(_camera, screen);
    }

    /// <summary>Fits the UI camera so that one world unit is one pixel; screen points then convert the same with and without it.</summary>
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
        Invalidate();
    }

    protected override void OnDestroyed() => CanvasList.Unfollow(this);

    protected override void OnEnabled()
    {
        CanvasList.Add(this);
        OnEnabledChanged();
    }

    protected override void OnDisabled()
    {
        CanvasList.Remove(this);
        OnEnabledChanged();
    }

    private void OnEnabledChanged()
    {
        InheritedUi.Invalidate();
        MarkListDirty();
        if (ParentCanvas is { } parent) parent.MarkListDirty();
        HookBroadcast.ToSubtree(Owner, Hooks.CanvasSwitched);
    }

    private void Invalidate()
    {
        if (Owner?.Transform is RectTransform rect) rect.RefreshDriven();
        CanvasList.MarkOrderDirty();
    }

    private void Collect(SceneObject from, bool isOwn)
    {
        if (!from.IsActiveInHierarchy) return;
        var first = _graphics.Count;
        for (var i = 0; i < from.Components.Count; i++)
        {
            var component = from.Components[i];
            if (!isOwn && component is Canvas { IsPendingDestroy: false })
            {
                _graphics.RemoveRange(first, _graphics.Count - first);
                return;
            }

            if (component is Graphic { Enabled: true, IsPendingDestroy: false } graphic) _graphics.Add(graphic);
        }

        for (var i = 0; i < from.Children.Count; i++) Collect(from.Children[i], isOwn: false);
    }
}
