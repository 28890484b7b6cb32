using Korvex.Vantor.Meta.PlayerProfile;
using Korvex.Vantor.System.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The card of the name editor.</summary>
public sealed class PlayerEdit : ControllerElement<EditPlayerProfileController>;
