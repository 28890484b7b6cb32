using Korvex.Vantor.Meta.PlayerProfile;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card of the name editor.</summary>
public sealed class PlayerEdit : ControllerElement<EditPlayerProfileController>;
