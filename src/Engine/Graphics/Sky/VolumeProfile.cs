using Korvex.Engine.Assets;

namespace Korvex.Engine.Graphics;

/// <summary>Effects on the finished picture, by name. "Bloom", "Vignette" and "DistanceBlur" are known.</summary>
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

/// <summary>One effect. Its active flag may be switched at any time.</summary>
public sealed class VolumeEffect
{
    public string Name = "";
    public bool Active = true;

    /// <summary>1 is the look as it was designed.</summary>
    public float Strength = 1;
}
