namespace Korvex.Engine.Graphics;

/// <summary>Base class of components that cameras draw. Holds the materials and per-renderer shader values.</summary>
public abstract class Renderer : Component
{
    private static readonly int _overlay = ShaderNames.Id("_ColorOverlay");

    [Authored] private List<Material?> _materials = [];
    [Authored] private bool _castsShadow = true;
    private PropertyBlock? _block;

    /// <summary>One per submesh; the last also applies to any remaining submeshes.</summary>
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
            OnAppearanceChanged();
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
            OnAppearanceChanged();
        }
    }

    /// <summary>The property block to draw with; null if there is none or it holds only the tint.</summary>
    protected PropertyBlock? OwnValues { get; private set; }

    /// <summary>The tint. Kept separate from the other values, because it can vary within an instanced draw call.</summary>
    protected Color Overlay { get; private set; }

    public void SetMaterials(IReadOnlyList<Material?> materials)
    {
        _materials = [.. materials];
        OnAppearanceChanged();
    }

    /// <summary>Copies this renderer's property values into the caller's block.</summary>
    public void GetBlock(PropertyBlock into)
    {
        if (_block is null) into.Clear();
        else into.CopyFrom(_block);
    }

    /// <summary>Stores a copy of the values; null clears them.</summary>
    public void SetBlock(PropertyBlock? values)
    {
        if (values is null || values.Count == 0)
        {
            (_block, OwnValues, Overlay) = (null, null, default);
        }
        else
        {
            (_block ??= new PropertyBlock()).CopyFrom(values);
            Overlay = _block.TryGet(_overlay, out var overlay) ? Color.From(overlay.Vector) : default;
            OwnValues = _block.Count > (Overlay == default && !_block.TryGet(_overlay, out _) ? 0 : 1) ? _block : null;
        }

        OnAppearanceChanged();
    }

    public Material MaterialOf(int part)
    {
        var material = _materials.Count == 0 ? OwnMaterialOf(part) : _materials[Math.Min(part, _materials.Count - 1)];
        return IsMissing(material) ? Material.Standard : material;
    }

    /// <summary>The mesh's default material for a submesh.</summary>
    protected virtual Material? OwnMaterialOf(int part) => null;

    /// <summary>Called when materials, property values, layer or shadow casting change, or the object is marked for destruction.</summary>
    protected abstract void OnAppearanceChanged();

    internal override void OwnerChanged() => OnAppearanceChanged();
}
