using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem;

/// <summary>The screens whose elements are loaded when a game area starts, so that they open at once.</summary>
public sealed class GameAreaDefinition
{
    public List<UiStateDefinition> StatesToLoad { get; set; } = [];
}
