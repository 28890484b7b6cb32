namespace Korvex.Utilities.Scenario;

/// <summary>Contributes values to the property block of an <see cref="ObjectMaterialInstanceProperties"/>.</summary>
public abstract class PropertySetter : Component
{
    public abstract void ApplyToMaterialBlock(PropertyBlock block);
}

/// <summary>Gives all renderers of an object one property block, filled by its setters, so that shared materials stay untouched.</summary>
public sealed class ObjectMaterialInstanceProperties : Component
{
    /// <summary>Defaults to all renderers of the object and its children.</summary>
    [Authored] private List<Renderer?>? _renderers;

    [Authored] private List<PropertySetter> _propertySetters = [];
    private PropertyBlock? _materialPropertyBlock;

    public IReadOnlyList<Renderer?>? Renderers => _renderers;

    /// <summary>Starts as a copy of the first renderer's block.</summary>
    public PropertyBlock MaterialPropertyBlock
    {
        get
        {
            if (_materialPropertyBlock is not null) return _materialPropertyBlock;
            _materialPropertyBlock = new PropertyBlock();
            _renderers ??= [.. GetComponentsInChildren<Renderer>(includeInactive: true)];
            GetRenderer(0)?.GetBlock(_materialPropertyBlock);
            return _materialPropertyBlock;
        }
    }

    public Renderer? GetRenderer(int i) => _renderers is not null && i >= 0 && i < _renderers.Count ? _renderers[i] : null;

    public void UpdateProperties()
    {
        var block = MaterialPropertyBlock;
        foreach (var setter in _propertySetters) setter.ApplyToMaterialBlock(block);
        foreach (var renderer in _renderers ?? [])
        {
            if (!IsMissing(renderer)) renderer.SetBlock(block);
        }
    }

    /// <summary>Setters register themselves, so content has to list them only to fix their order.</summary>
    internal void Register(PropertySetter setter)
    {
        if (!_propertySetters.Contains(setter)) _propertySetters.Add(setter);
        UpdateProperties();
    }

    protected override void OnCreated() => UpdateProperties();
}
