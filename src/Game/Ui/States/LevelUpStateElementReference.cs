using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.LevelUpState"/>.</summary>
public sealed class LevelUpStateElementReference : UiElementReference
{
    public LevelUp? LevelUp { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        LevelUp = elements[0] as LevelUp;
        CurrenciesPanel = elements[1] as CurrenciesPanel;
    }
}
