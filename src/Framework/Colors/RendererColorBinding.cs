using Korvex.Engine;
using Korvex.Engine.Graphics;

namespace Korvex.Quendel.ColorManager.Rendering;

/// <summary>Sets colour properties of one material of the renderer on its object from the palette.</summary>
public sealed class RendererColorBinding : ColorBinding
{
    [Authored] private int _materialIndex;
    [Authored] private List<string> _shaderProperties = [];
    private Material[]? _materials;

    /// <summary>The renderer's own copies of its materials, made on first use so that shared materials stay untouched.</summary>
    public Material[]? Materials
    {
        get
        {
            if (_materials is not null || GetComponent<Renderer>() is not { } renderer) return _materials;
            _materials = [.. renderer.Materials.Select((_, part) => new Material(renderer.MaterialOf(part)))];
            renderer.SetMaterials(_materials);
            return _materials;
        }
    }

    public override void UpdateColor(ColorData colorData)
    {
        SelectedIndex = colorData.Index;
        if (Materials?.ElementAtOrDefault(_materialIndex) is not { } material) return;
        foreach (var property in _shaderProperties.Where(static name => !string.IsNullOrEmpty(name)))
            material.Values.SetColor(property, ApplyAlpha ? colorData.Color : colorData.Color.WithAlpha(material.Values.GetColor(property).A));
    }

    protected override void OnDestroyed()
    {
        foreach (var material in _materials ?? []) Destroy(material);
    }
}
