using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Base class of everything drawn on a canvas. Subclasses build the mesh and choose the texture. Dirty graphics are rebuilt once
/// per frame.
/// </summary>
public abstract class Graphic : Component
{
    private static readonly HostValue<Material?> _default = new(static () => null);

    [Authored] private Color _color = Color.White;
    [Authored] private Material? _material;
    [Authored("_raycastTarget")] private bool _isHit = true;
    [Authored] private bool _maskable = true;
    private bool _queued;

    /// <summary>The material for graphics that have none of their own.</summary>
    public static Material DefaultMaterial
    {
        get
        {
            if (IsMissing(_default.Value) || _default.Value.Shader.IsDestroyed) _default.Value = new Material(StandardShaders.Get("Interface"));
            return _default.Value;
        }
    }

    public virtual Color Color
    {
        get => _color;
        set
        {
            if (Change(ref _color, value)) MarkVerticesDirty();
        }
    }

    /// <summary>Its own material; null to use the default.</summary>
    public virtual Material? Material
    {
        get => IsMissing(_material) ? null : _material;
        set
        {
            if (ReferenceEquals(_material, value)) return;
            _material = value;
            MarkMaterialDirty();
        }
    }

    /// <summary>Whether the graphic is a raycast target, regardless of its alpha.</summary>
    public bool IsHit
    {
        get => _isHit;
        set => _isHit = value;
    }

    /// <summary>Whether ancestor masks clip its drawing. They always clip its hit test.</summary>
    public bool Maskable
    {
        get => _maskable;
        set
        {
            if (Change(ref _maskable, value)) Canvas?.MarkRedraw();
        }
    }

    /// <summary>The texture to draw with; by default the material's main texture. Null draws plain white.</summary>
    public virtual Texture? MainTexture => Material?.Values.GetTexture("_MainTex") is { IsDestroyed: false } texture ? texture : null;

    public RectTransform Rectangle => (RectTransform)Transform;

    public Canvas? Canvas => Rectangle.Canvas;

    /// <summary>The most recently built mesh, in local space.</summary>
    public UiMesh Mesh { get; } = new();

    /// <summary>The combined alpha of all canvas groups on this object and its ancestors.</summary>
    public float GroupAlpha => Rectangle.Inherited.Alpha;

    /// <summary>The mask that clips it, if any.</summary>
    public RectMask? Mask => _maskable ? Rectangle.Inherited.Mask : null;

    /// <summary>The resolution at which its glyphs and SVG sprites are rasterized.</summary>
    internal float PixelsPerUnit => (Canvas?.PixelsPerUnit ?? 1) * OwnScale;

    /// <summary>The scale relative to the canvas for which the mesh was built.</summary>
    internal float OwnScale { get; set; } = 1;

    /// <summary>True while the actual scale differs from that and has not settled yet.</summary>
    internal bool IsScaling { get; set; }

    /// <summary>True if the mesh is pixel-aligned relative to its pivot and must be snapped to whole pixels.</summary>
    internal virtual bool IsPixelSnapped => false;

    /// <summary>Whether mesh effects on the object apply.</summary>
    private protected virtual bool SupportsEffects => true;

    /// <summary>True if its texture was destroyed, so that nothing should be drawn.</summary>
    internal virtual bool IsBlank => false;

    /// <summary>True when the mesh hides everything within its bounds.</summary>
    internal virtual bool IsOpaqueRectangle => false;

    internal bool NeedsRebuild => _queued;

    /// <summary>Schedules a mesh rebuild. Subclasses may override this to notify listeners.</summary>
    public virtual void MarkVerticesDirty()
    {
        if (_queued || !IsRunning) return;
        _queued = true;
        MeshQueue.Add(this);
    }

    /// <summary>Call after the material or texture changed.</summary>
    public virtual void MarkMaterialDirty() => Canvas?.MarkRedraw();

    /// <summary>Call when the preferred size may have changed.</summary>
    public void MarkLayoutDirty()
    {
        if (IsAwake) LayoutQueue.Mark(Rectangle);
    }

    public void MarkAllDirty()
    {
        MarkLayoutDirty();
        MarkVerticesDirty();
        MarkMaterialDirty();
    }

    /// <summary>Whether a pixel inside the rectangle counts as a hit.</summary>
    public virtual bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera) => true;

    /// <summary>Builds the mesh now.</summary>
    public void Rebuild()
    {
        _queued = false;
        Mesh.Clear();
        BuildMesh(Mesh);
        for (var i = 0; i < Owner.Components.Count && SupportsEffects; i++)
            if (Owner.Components[i] is MeshEffect { Enabled: true, IsPendingDestroy: false } effect) effect.ModifyMesh(Mesh);
        Canvas?.MarkRedraw();
    }

    /// <summary>Fills the empty mesh.</summary>
    protected virtual void BuildMesh(UiMesh mesh) => mesh.AddQuad(Rectangle.Rect, Color, new Vector4(0, 0, 1, 1));

    protected override void OnEnabled()
    {
        Canvas?.MarkListDirty();
        MarkAllDirty();
    }

    protected override void OnDisabled()
    {
        Canvas?.MarkListDirty();
        MarkLayoutDirty();
    }

    protected override void OnTransformChanged() => Canvas?.MarkRedraw();

    protected internal override void OnValuesAnimated()
    {
        if (HasAnimatedChange) MarkAllDirty();
    }

    internal void CancelRebuild() => _queued = false;
}
