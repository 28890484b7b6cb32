using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Says which elements of a state are visible, in their order. Those beyond the end of the list are.</summary>
public sealed class UiSubstate
{
    public string? Name { get; set; }

    public List<UiVisibility> ElementVisibilities { get; set; } = [];
}
