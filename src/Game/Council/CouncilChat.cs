using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The council's conversation, opened on top of other screens.</summary>
public sealed class CouncilChat : UiElement;
