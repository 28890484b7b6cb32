using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Shows the pairs of designs to vote on.</summary>
public sealed class VotingSession : UiElement;
