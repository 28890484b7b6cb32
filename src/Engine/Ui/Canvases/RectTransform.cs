using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// A UI rectangle, anchored to fractions of its parent, with y up. Sizes are computed lazily from the parents, so they are valid
/// in any hook and on objects that were never active.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 _middle = new(0.5f, 0.5f);

    [Authored("min")] private Vector2 _anchorMin = _middle;
    [Authored("max")] private Vector2 _anchorMax = _middle;
    [Authored("pivot")] private Vector2 _pivot = _middle;
    [Authored("position")] private Vector2 _anchoredPosition;
    [Authored("size")] private Vector2 _sizeDelta = new(100, 100);
    private Vector2 _size;
    private bool _sizeKnown;
    private Canvas? _ownCanvas;
    private bool _isDriven;
    private InheritedUi _inherited;

    /// <summary>The lower left anchor as a fraction of the parent.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    /// <summary>The upper right anchor as a fraction of the parent.</summary>
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The point that the position refers to, as a fraction of the rectangle's size.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot == value) return;
            Set(ref _pivot, value);
            MarkGraphicsDirty();
        }
    }

    /// <summary>The offset from the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Drive();
            return _anchoredPosition;
        }
        set => Set(ref _anchoredPosition, value);
    }

    /// <summary>The rectangle's size minus the distance between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get
        {
            Drive();
            return _sizeDelta;
        }
        set => Set(ref _sizeDelta, value);
    }

    public Vector2 Size
    {
        get
        {
            Drive();
            if (_sizeKnown) return _size;
            _size = ComputeSize();
            _sizeKnown = true;
            return _size;
        }
    }

    /// <summary>The rectangle in local space, with the pivot at (0, 0).</summary>
    public Rect Rect
    {
        get
        {
            var size = Size;
            return new Rect(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>Relative to the parent's pivot. Setting it updates the anchored position.</summary>
    public override Vector3 LocalPosition
    {
        get
        {
            Drive();
            return new Vector3(_anchoredPosition + AnchorOrigin, base.LocalPosition.Z);
        }
        set
        {
            AnchoredPosition = new Vector2(value.X, value.Y) - AnchorOrigin;
            if (base.LocalPosition.Z != value.Z) base.LocalPosition = new Vector3(0, 0, value.Z);
        }
    }

    /// <summary>The nearest canvas at or above the object.</summary>
    public Canvas? Canvas => Inherited.Canvas;

    internal bool IsInLayoutQueue { get; set; }

    /// <summary>The state inherited from ancestors, cached until any canvas, group or mask changes.</summary>
    internal ref readonly InheritedUi Inherited
    {
        get
        {
            if (_inherited.Version != InheritedUi.CurrentVersion) _inherited = InheritedUi.Of(Owner, ParentRect);
            return ref _inherited;
        }
    }

    internal RectTransform? ParentRect
    {
        get
        {
            for (var at = Owner?.Parent; at is not null; at = at.Parent)
                if (at.Transform is RectTransform rect) return rect;
            return null;
        }
    }

    private Vector2 ParentSize => Owner?.Parent?.Transform is RectTransform parent ? parent.Size : Vector2.Zero;

    /// <summary>The local position that corresponds to an anchored position of zero.</summary>
    private Vector2 AnchorOrigin => Owner?.Parent?.Transform is RectTransform parent
        ? parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot)
        : Vector2.Zero;

    /// <summary>Sets the absolute size, regardless of the anchors.</summary>
    public void SetSize(Vector2 size) => SizeDelta = size - ParentSize * (_anchorMax - _anchorMin);

    public void SetWidth(float width) => SetSize(new Vector2(width, Size.Y));

    public void SetHeight(float height) => SetSize(new Vector2(Size.X, height));

    /// <summary>Stretches the rectangle to fill its parent, with an optional margin.</summary>
    public void Stretch(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        AnchoredPosition = Vector2.Zero;
        SizeDelta = new Vector2(-2 * margin, -2 * margin);
    }

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = Point(new Vector3(rect.XMin, rect.YMin, 0));
        corners[1] = Point(new Vector3(rect.XMin, rect.YMax, 0));
        corners[2] = Point(new Vector3(rect.XMax, rect.YMax, 0));
        corners[3] = Point(new Vector3(rect.XMax, rect.YMin, 0));
    }

    /// <summary>
    /// Intersects the ray through a pixel with the rectangle's plane. With no camera or the UI camera, one pixel is one world
    /// unit.
    /// </summary>
    public bool ScreenPointToLocal(Vector2 pixel, Camera? camera, out Vector2 local)
    {
        var (origin, direction) = IsMissing(camera) ? (new Vector3(pixel, -1000), Vector3.UnitZ) : camera.ScreenRay(pixel);
        local = default;
        if (!Matrix4x4.Invert(ToWorld, out var toLocal)) return false;
        var from = Vector3.Transform(origin, toLocal);
        var along = Vector3.TransformNormal(direction, toLocal);
        if (MathF.Abs(along.Z) < 1e-9f) return false;
        var hit = from - along * (from.Z / along.Z);
        local = new Vector2(hit.X, hit.Y);
        return true;
    }

    /// <summary>Registers the canvas on this object. A root canvas drives the rectangle's position and size.</summary>
    internal void SetOwnCanvas(Canvas canvas)
    {
        _ownCanvas = canvas;
        _isDriven = false;
    }

    internal void RefreshDriven()
    {
        if (!_isDriven) return;
        _isDriven = false;
        Drive();
    }

    internal void SetDriven(Vector2 position, float z, float scale, Vector2 size)
    {
        _anchorMin = _anchorMax = _middle;
        LocalScale = new Vector3(scale, scale, scale);
        base.LocalPosition = new Vector3(0, 0, z);
        _anchoredPosition = position;
        _sizeDelta = size;
        UpdatePlacement();
    }

    internal override void ParentChanged()
    {
        var before = _inherited.Version == 0 ? null : _inherited.Canvas;
        _isDriven = false;
        InheritedUi.Invalidate();
        UpdatePlacement();
        if (before is not null && !ReferenceEquals(before, Canvas)) HookBroadcast.ToSubtree(Owner, Hooks.CanvasSwitched);
    }

    protected override Matrix4x4 ComputeLocalMatrix()
    {
        Drive();
        return base.ComputeLocalMatrix();
    }

    protected override void OnCreated() => _ = Size;

    protected override void OnChildrenChanged()
    {
        if (Canvas is { } canvas) canvas.MarkListDirty();
        LayoutQueue.Mark(this);
    }

    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) UpdatePlacement();
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (Change(ref field, value)) UpdatePlacement();
    }

    /// <summary>Call after any change that affects position or size.</summary>
    private void UpdatePlacement()
    {
        MarkDirty();
        if (!_sizeKnown) return;
        var size = ComputeSize();
        if (size == _size) return;
        _size = size;
        NotifySizeChanged();
    }

    private Vector2 ComputeSize() => ParentSize * (_anchorMax - _anchorMin) + _sizeDelta;

    private void NotifySizeChanged()
    {
        MarkGraphicsDirty();
        LayoutQueue.Mark(this);
        var components = Owner.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsAwake) components[i].Notify(Hooks.RectChanged);
        var children = Owner.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Transform is not RectTransform child) continue;
            child.UpdatePlacement();
            LayoutQueue.Mark(child);
        }
    }

    private void MarkGraphicsDirty()
    {
        if (Owner is null) return;
        for (var i = 0; i < Owner.Components.Count; i++)
            if (Owner.Components[i] is Graphic graphic) graphic.MarkVerticesDirty();
    }

    private void Drive()
    {
        if (_isDriven || _ownCanvas is null) return;
        _isDriven = true;
        _ownCanvas.Drive(this);
    }
}
