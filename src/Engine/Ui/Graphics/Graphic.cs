using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Something drawn on a canvas. Subclasses build its mesh and choose its texture; only graphics that were marked are built
/// again, once a frame.
/// </summary>
public abstract class Graphic : Component
{
    private static readonly HostValue<Material?> _default = new(static () => null);

    [Authored] private Color _color = Color.White;
    [Authored] private Material? _material;
    [Authored("_raycastTarget")] private bool _isHit = true;
    [Authored] private bool _maskable = true;
    private bool _queued;

    /// <summary>What graphics without a material of their own are drawn with.</summary>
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

    /// <summary>Its own material; null for the interface's plain one.</summary>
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

    /// <summary>The pointer can hit it. Its alpha never decides that.</summary>
    public bool IsHit
    {
        get => _isHit;
        set => _isHit = value;
    }

    /// <summary>Masks above cut its picture. They cut its hits in any case.</summary>
    public bool Maskable
    {
        get => _maskable;
        set
        {
            if (Change(ref _maskable, value)) Canvas?.MarkRedraw();
        }
    }

    /// <summary>What its mesh is painted with: the material's main texture, else null, which is plain white.</summary>
    public virtual Texture? MainTexture => Material?.Values.GetTexture("_MainTex") is { IsDestroyed: false } texture ? texture : null;

    public RectTransform Rectangle => (RectTransform)Transform;

    public Canvas? Canvas => Rectangle.Canvas;

    /// <summary>The triangles as they were last built, in local space.</summary>
    public UiMesh Mesh { get; } = new();

    /// <summary>Alpha of all canvas groups at and above it.</summary>
    public float GroupAlpha => Rectangle.Inherited.Alpha;

    /// <summary>The mask that cuts its picture, if any.</summary>
    public RectMask? Mask => _maskable ? Rectangle.Inherited.Mask : null;

    /// <summary>For how many pixels a unit its letters and drawings are made.</summary>
    internal float PixelsPerUnit => (Canvas?.PixelsPerUnit ?? 1) * OwnScale;

    /// <summary>How much its own object and those up to the canvas scale it, as far as its mesh knows.</summary>
    internal float OwnScale { get; set; } = 1;

    /// <summary>The scale is another one, perhaps only for a moment.</summary>
    internal bool IsScaling { get; set; }

    /// <summary>Its mesh is made of whole pixels, counted from the pivot, and is moved by whole pixels only.</summary>
    internal virtual bool StandsOnPixels => false;

    /// <summary>Effects on the object change its mesh.</summary>
    private protected virtual bool TakesEffects => true;

    /// <summary>What it should show is gone.</summary>
    internal virtual bool IsBlank => false;

    /// <summary>True when the mesh hides everything within its bounds.</summary>
    internal virtual bool IsOpaqueRectangle => false;

    internal bool NeedsRebuild => _queued;

    /// <summary>The mesh must be built again. Subclasses may tell others about it.</summary>
    public virtual void MarkVerticesDirty()
    {
        if (_queued || !IsRunning) return;
        _queued = true;
        MeshQueue.Add(this);
    }

    /// <summary>Another material or texture.</summary>
    public virtual void MarkMaterialDirty() => Canvas?.MarkRedraw();

    /// <summary>Its wanted size may have changed.</summary>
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
        for (var i = 0; i < Owner.Components.Count && TakesEffects; i++)
            if (Owner.Components[i] is MeshEffect { Enabled: true, IsDoomed: false } effect) effect.ModifyMesh(Mesh);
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

    internal void Forget() => _queued = false;
}
