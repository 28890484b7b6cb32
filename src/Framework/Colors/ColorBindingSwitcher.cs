using Korvex.Engine;

namespace Korvex.Quendel.ColorManager;

/// <summary>Switches the binding on its object between a few palette colours, addressed by their position in its own list.</summary>
[SingleOnObject]
public sealed class ColorBindingSwitcher : Component
{
    [Authored] private int[] _selectedIndexes = [];
    private int _currentColorIndex;

    public ColorBinding Binding =>
        field ??= GetComponent<ColorBinding>() ?? throw new InvalidOperationException($"{this} needs a ColorBinding on its object.");

    public void SwitchBinding(int index)
    {
        if (!Has(index)) return;
        Binding.UpdateColor(_selectedIndexes[index]);
        _currentColorIndex = index;
    }

    public string? GetColorAtIndex(int index) => Has(index) ? ColorBinding.References?.GetDataByIndex(_selectedIndexes[index])?.ObjectName : null;

    public string? GetCurrentSelectedColor() => Binding.GetColorName();

    /// <summary>Recolours at once when the position is the active one.</summary>
    public void SetColorAtIndex(string colorName, int index)
    {
        if (!Has(index) || ColorBinding.References is not { } palette || !palette.TryGetData(colorName, out var data)) return;
        _selectedIndexes[index] = data.Index;
        if (index == _currentColorIndex) SwitchBinding(index);
    }

    public int GetActiveColorIndex() => _currentColorIndex;

    public int GetColorCount() => _selectedIndexes.Length;

    private bool Has(int index) => index >= 0 && index < _selectedIndexes.Length;
}
