using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.SoftResetWarningState"/>.</summary>
public sealed class SoftResetWarningStateElementReference : UiElementReference
{
    public DarkeningOverlay? DarkeningOverlay { get; set; }

    public SoftResetWarning? SoftResetWarning { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        DarkeningOverlay = elements[0] as DarkeningOverlay;
        SoftResetWarning = elements[1] as SoftResetWarning;
    }
}
