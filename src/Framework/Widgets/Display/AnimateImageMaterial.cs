using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Lets an animation switch the material of the graphic on its object and drive one float property of it.</summary>
public sealed class AnimateImageMaterial : Component
{
    [Authored] private AnimatableMaterial[] _materials = [];

    /// <summary>An index outside the array means no material.</summary>
    [Authored] private int _currentActiveMaterial = -1;

    [Authored] private AnimatableParameter _parameter;
    private int _lastActiveMaterial = -1;
    private Material? _activeMaterial;
    private Graphic? _image;
    private bool _isInitialized;

    public void Initialize()
    {
        _isInitialized = true;
        _image = GetComponent<Graphic>();

        // A second call destroys the copies, so the graphic must not keep one.
        if (_activeMaterial is not null) _image?.Material = null;
        _activeMaterial = null;
        _lastActiveMaterial = -1;
        foreach (ref var material in _materials.AsSpan()) material.Initialize();
    }

    protected override void OnValuesAnimated()
    {
        if (_isInitialized && !HasAnimatedChange) return;
        if (!_isInitialized) Initialize();
        if (Change(ref _lastActiveMaterial, _currentActiveMaterial))
        {
            var exists = _currentActiveMaterial >= 0 && _currentActiveMaterial < _materials.Length;
            _activeMaterial = exists ? _materials[_currentActiveMaterial].Material : null;
            _image?.Material = _activeMaterial;
        }

        if (_activeMaterial is null) return;
        _parameter.SetParameter(_activeMaterial);
        _image?.MarkMaterialDirty();
    }

    protected override void OnDestroyed()
    {
        foreach (ref var material in _materials.AsSpan()) material.DeInitialize();
    }
}

/// <summary>A material that an animation can choose, optionally as a private copy.</summary>
public struct AnimatableMaterial(Material? material, bool makeInstance)
{
    private Material? _material = material;
    private bool _makeInstance = makeInstance;
    [NotAuthored] private Material? _activeMaterial;

    /// <summary>The material in use; null before <see cref="Initialize"/>.</summary>
    public readonly Material? Material => _activeMaterial;

    public void Initialize()
    {
        DeInitialize();
        _activeMaterial = _makeInstance && _material is not null ? new Material(_material) : _material;
    }

    public void DeInitialize()
    {
        if (_activeMaterial is not null && _activeMaterial != _material) EngineObject.Destroy(_activeMaterial);
        _activeMaterial = null;
    }
}

/// <summary>A float property of a shader and its animated value.</summary>
public struct AnimatableParameter(string name, float value)
{
    private string? _name = name;
    private float _value = value;

    public readonly void SetParameter(Material? material)
    {
        if (!string.IsNullOrEmpty(_name)) material?.Values.SetFloat(_name, _value);
    }
}
