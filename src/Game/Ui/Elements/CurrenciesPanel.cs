using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>What the player owns, at the top right of most screens.</summary>
public sealed class CurrenciesPanel : UiElement;
