/*
 * Keeps one DrawnWorld object per submesh in step with this component. Enabling, disabling and
 * appearance changes run through OnAppearanceChanged, which adds, changes or removes the ids.
 * Movement takes another path: it only queues the renderer in MovedRenderers, whose PlaceAll later
 * calls UpdatePlacement, so several moves cost one update.
 */
namespace Korvex.Engine.Graphics;

/// <summary>Draws a mesh at its object's transform.</summary>
public sealed class MeshRenderer : Renderer
{
    [Authored] private Mesh? _mesh;
    private int[] _ids = [];
    private bool _isShown;

    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            OnAppearanceChanged();
        }
    }

    public Bounds Bounds => IsMissing(_mesh)
        ? new Bounds(Transform.Position, Transform.Position)
        : _mesh.Bounds.Transformed(Transform.ToWorld);

    /// <summary>Its ids in the <see cref="DrawnWorld"/>, one per submesh; empty while disabled.</summary>
    public ReadOnlySpan<int> InstanceIds => _ids;

    internal bool IsQueued { get; set; }

    protected override void OnEnabled()
    {
        _isShown = true;
        OnAppearanceChanged();
    }

    protected override void OnDisabled()
    {
        _isShown = false;
        OnAppearanceChanged();
    }

    protected override void OnTransformChanged() => MovedRenderers.Current.Add(this);

    protected override void OnAppearanceChanged()
    {
        if (!_isShown && _ids.Length == 0) return;
        var world = DrawnWorld.Current;
        // Zero while hidden, pending destruction or without a mesh, so the branch below then
        // removes the ids.
        var parts = _isShown && !IsPendingDestroy && !IsMissing(_mesh) ? _mesh.Parts.Length : 0;
        // Ids are kept while the count stays the same; going from 2 submeshes to 3 removes two ids
        // and adds three.
        if (parts != _ids.Length)
        {
            foreach (var id in _ids) world.Remove(id);
            _ids = parts == 0 ? [] : new int[parts];
            for (var i = 0; i < parts; i++) _ids[i] = world.Add(KindOf(i), Transform.ToWorld, null, IsMoving);
        }
        else
            for (var i = 0; i < parts; i++) world.Change(_ids[i], KindOf(i));

        // Objects just added have no tint yet, so it is applied to them here as well.
        foreach (var id in _ids)
        {
            world.MarkMoving(id, IsMoving);
            world.Tint(id, Overlay);
        }
    }

    protected override Material? OwnMaterialOf(int part) => _mesh is { Materials: var own } && part < own.Count ? own[part] : null;

    internal void UpdatePlacement()
    {
        // Cleared so that the next move can queue the renderer again.
        IsQueued = false;
        var placement = Transform.ToWorld;
        foreach (var id in _ids) DrawnWorld.Current.Place(id, placement);
    }

    private DrawKind KindOf(int part) => new(_mesh!, part, MaterialOf(part), OwnValues, Owner.Layer, CastsShadow);
}
