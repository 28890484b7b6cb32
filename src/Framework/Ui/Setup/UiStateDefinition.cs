using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>One screen: its elements from the lowest to the topmost, and the substates that show some of them.</summary>
public sealed class UiStateDefinition
{
    public List<UiElementReferenceDefinition> Elements { get; set; } = [];

    /// <summary>Defines when the state counts as shown or hidden. Every state needs one.</summary>
    public IUiStateVisibilityConfig? VisibilityConfig { get; set; }

    public List<UiSubstate> Substates { get; set; } = [];

    /// <summary>For authoring tools; the game uses the state class's default.</summary>
    public int DefaultSubstateIndex { get; set; }
}
