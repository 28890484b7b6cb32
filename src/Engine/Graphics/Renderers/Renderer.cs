namespace Korvex.Engine.Graphics;

/// <summary>Something on a scene object that cameras draw, with its materials and values of its own.</summary>
public abstract class Renderer : Component
{
    private static readonly int _overlay = ShaderNames.Id("_ColorOverlay");

    [Authored] private List<Material?> _materials = [];
    [Authored] private bool _castsShadow = true;
    private PropertyBlock? _given;

    /// <summary>One for each part of the shape; the last one serves all parts that have none.</summary>
    public IReadOnlyList<Material?> Materials => _materials;

    /// <summary>The first material. Setting it replaces all.</summary>
    public Material? Material
    {
        get => _materials.Count == 0 ? null : _materials[0];
        set => SetMaterials([value]);
    }

    public bool CastsShadow
    {
        get => _castsShadow;
        set
        {
            _castsShadow = value;
            OnLookChanged();
        }
    }

    /// <summary>Set this while the object is dragged or is a live preview; see <see cref="Moving"/>.</summary>
    public bool IsMoving
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            OnLookChanged();
        }
    }

    /// <summary>In the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>The values that make this one differ; null without any.</summary>
    protected PropertyBlock? OwnValues { get; private set; }

    /// <summary>Laid over the colours. It stands apart from the other values, because equal things may differ in it.</summary>
    protected Color Overlay { get; private set; }

    public void SetMaterials(IReadOnlyList<Material?> materials)
    {
        _materials = [.. materials];
        OnLookChanged();
    }

    /// <summary>Fills a block of the caller with this renderer's own values.</summary>
    public void GetBlock(PropertyBlock into)
    {
        if (_given is null) into.Clear();
        else into.CopyFrom(_given);
    }

    /// <summary>Takes a copy of the values; null removes them all.</summary>
    public void SetBlock(PropertyBlock? values)
    {
        if (values is null || values.Count == 0)
        {
            (_given, OwnValues, Overlay) = (null, null, default);
        }
        else
        {
            (_given ??= new PropertyBlock()).CopyFrom(values);
            Overlay = _given.TryGet(_overlay, out var overlay) ? Color.From(overlay.Vector) : default;
            OwnValues = _given.Count > (Overlay == default && !_given.TryGet(_overlay, out _) ? 0 : 1) ? _given : null;
        }

        OnLookChanged();
    }

    public Material MaterialOf(int part)
    {
        var material = _materials.Count == 0 ? OwnMaterialOf(part) : _materials[Math.Min(part, _materials.Count - 1)];
        return IsMissing(material) ? Material.Standard : material;
    }

    /// <summary>What the shape itself brings along.</summary>
    protected virtual Material? OwnMaterialOf(int part) => null;

    /// <summary>Materials, own values, layer or shadow were changed, or the object is about to be destroyed.</summary>
    protected abstract void OnLookChanged();

    internal override void OwnerChanged() => OnLookChanged();
}
