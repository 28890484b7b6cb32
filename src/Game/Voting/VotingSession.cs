using Korvex.Vantor.Meta.Voting.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Shows the pairs of designs to vote on.</summary>
public sealed class VotingSession : ControllerElement<VotingSessionController>;
