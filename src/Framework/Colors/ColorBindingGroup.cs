using Korvex.Engine;

namespace Korvex.Quendel.ColorManager;

/// <summary>Passes its palette colour on to other bindings.</summary>
[SingleOnObject]
public sealed class ColorBindingGroup : ColorBinding
{
    [Authored] private List<ColorBinding?> _colorBindings = [];

    public override void UpdateColor(ColorData colorData)
    {
        SelectedIndex = colorData.Index;
        foreach (var binding in _colorBindings)
            // Groups are left out: two that list each other would recurse forever.
            if (!IsMissing(binding) && binding is not ColorBindingGroup)
                binding.UpdateColor(colorData);
    }
}
