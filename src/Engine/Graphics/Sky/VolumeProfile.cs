using Korvex.Engine.Assets;

namespace Korvex.Engine.Graphics;

/// <summary>Post-processing effects by name. Supported: "Bloom", "Vignette" and "DistanceBlur".</summary>
public sealed class VolumeProfile : DataAsset
{
    [Authored] private List<VolumeEffect> _components = [];

    public IReadOnlyList<VolumeEffect> Components => _components;

    public VolumeEffect? Find(string name)
    {
        foreach (var effect in _components)
            if (effect.Name == name) return effect;
        return null;
    }
}

/// <summary>One post-processing effect. It may be toggled at any time.</summary>
public sealed class VolumeEffect
{
    public string Name = "";
    public bool Active = true;

    /// <summary>1 is the default look.</summary>
    public float Strength = 1;
}
