using Korvex.Engine;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Quendel.ColorManager.UI;

/// <summary>Colours the corners of a gradient image from the palette. Positions are those of <see cref="GradientImage.Position"/>.</summary>
[SingleOnObject]
public sealed class UIGradientColorBinding : Component
{
    [Authored] private GradientImage? _targetGradientImage;
    [Authored] private int[] _colorIndices = [-1, -1, -1, -1];
    [Authored] private bool _applyAlpha;

    public int[] SelectedIndices => _colorIndices;

    /// <summary>Stops at the first corner whose index is not in the palette.</summary>
    public void UpdateColors()
    {
        for (var position = 0; position < _colorIndices.Length; position++)
            if (!TryApply(position, _colorIndices[position]))
                return;
    }

    public void UpdateColor(int position, ColorData colorData)
    {
        _colorIndices[position] = colorData.Index;
        _targetGradientImage?.UpdateColor((GradientImage.Position)position, colorData.Color, _applyAlpha);
    }

    /// <summary>A negative index selects the corner's selected colour, or the first one.</summary>
    public void UpdateColor(int position, int colorIndex) =>
        TryApply(position, colorIndex < 0 ? Math.Max(0, _colorIndices[position]) : colorIndex);

    public void UpdateColor(int position, string colorName)
    {
        if (ColorBinding.References is { } palette && palette.TryGetData(colorName, out var data)) UpdateColor(position, data);
    }

    /// <summary>Looks for the image again and applies the selected colours.</summary>
    public void Reset() => OnCreated();

    protected override void OnCreated()
    {
        _targetGradientImage ??= GetComponent<GradientImage>();
        if (_targetGradientImage is not null) UpdateColors();
        else QuendelLogger.Instance.Warn($"{nameof(UIGradientColorBinding)} - Awake: There is no GradientImage component attached!");
    }

    private bool TryApply(int position, int colorIndex)
    {
        if (ColorBinding.References is not { } palette) return false;
        var data = palette.GetDataByIndex(colorIndex);
        if (data is null) QuendelLogger.Instance.Warn($"ColorData with index {colorIndex} not found!");
        else UpdateColor(position, data);
        return data is not null;
    }
}
