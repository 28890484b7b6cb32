using Korvex.Vantor.Meta.Challenges.DetailsPopup.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card of the challenge details popup.</summary>
public sealed class ChallengeDetails : ControllerElement<ChallengeDetailsPopupController>;
