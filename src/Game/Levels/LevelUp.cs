using Korvex.Vantor.Core.Submissions.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>Shows a new level and its rewards.</summary>
public sealed class LevelUp : ControllerElement<LevelUpController>;
