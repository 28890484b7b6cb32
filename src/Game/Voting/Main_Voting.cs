using Korvex.Vantor.Meta.Voting.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The voting tab of the main menu.</summary>
public sealed class Main_Voting : ControllerElement<VotingController>;
