using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card of the profile popup.</summary>
public sealed class PlayerProfile : UiElement;
