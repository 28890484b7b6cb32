using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>The visibility of each element of a state, in order. Elements beyond the end of the list are visible.</summary>
public sealed class UiSubstate
{
    public string? Name { get; set; }

    public List<UiVisibility> ElementVisibilities { get; set; } = [];
}
