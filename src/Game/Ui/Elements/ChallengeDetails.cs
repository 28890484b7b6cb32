using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card of the challenge details popup.</summary>
public sealed class ChallengeDetails : UiElement;
