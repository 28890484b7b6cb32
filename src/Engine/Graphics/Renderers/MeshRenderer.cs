namespace Korvex.Engine.Graphics;

/// <summary>Draws a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    [Authored] private Mesh? _mesh;
    private int[] _things = [];
    private bool _isShown;
    private DetailLevels? _levels;
    private int _levelMask;
    private Transform? _levelCenter;

    public Mesh? Mesh
    {
        get => _mesh;
        set
        {
            _mesh = value;
            OnLookChanged();
        }
    }

    public override Bounds Bounds => IsMissing(_mesh)
        ? new Bounds(Transform.Position, Transform.Position)
        : _mesh.Bounds.Transformed(Transform.ToWorld);

    /// <summary>Its numbers in the <see cref="DrawnWorld"/>, one for each part of the mesh; empty while it is off.</summary>
    public ReadOnlySpan<int> Things => _things;

    internal bool IsQueued { get; set; }

    /// <summary>Shows only on some levels, by the distance between camera and centre.</summary>
    internal void SetDetail(DetailLevels? levels, int mask, Transform? center)
    {
        (_levels, _levelMask, _levelCenter) = (levels, mask, center);
        foreach (var thing in _things) DrawnWorld.Current.SetDetail(thing, Detail);
    }

    protected override void OnEnabled()
    {
        _isShown = true;
        OnLookChanged();
    }

    protected override void OnDisabled()
    {
        _isShown = false;
        OnLookChanged();
    }

    protected override void OnTransformChanged() => MovedRenderers.Current.Add(this);

    protected override void OnLookChanged()
    {
        if (!_isShown && _things.Length == 0) return;
        var world = DrawnWorld.Current;
        var parts = _isShown && !IsDoomed && !IsMissing(_mesh) ? _mesh.Parts.Length : 0;
        if (parts != _things.Length)
        {
            foreach (var thing in _things) world.Remove(thing);
            _things = parts == 0 ? [] : new int[parts];
            for (var i = 0; i < parts; i++) _things[i] = world.Add(KindOf(i), Transform.ToWorld, Detail, IsMoving);
        }
        else
            for (var i = 0; i < parts; i++) world.Change(_things[i], KindOf(i));

        foreach (var thing in _things)
        {
            world.MarkMoving(thing, IsMoving);
            world.Tint(thing, Overlay);
        }
    }

    protected override Material? OwnMaterialOf(int part) => _mesh is { Materials: var own } && part < own.Count ? own[part] : null;

    internal void Follow()
    {
        IsQueued = false;
        var placement = Transform.ToWorld;
        foreach (var thing in _things)
        {
            DrawnWorld.Current.Place(thing, placement);
            if (_levels is not null) DrawnWorld.Current.SetDetail(thing, Detail);
        }
    }

    private DetailRange? Detail =>
        _levels is null ? null : new DetailRange(_levels, _levelMask, (_levelCenter ?? Transform).Position);

    private DrawKind KindOf(int part) => new(_mesh!, part, MaterialOf(part), OwnValues, Owner.Layer, CastsShadow);
}
