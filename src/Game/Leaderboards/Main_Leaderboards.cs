using Korvex.Vantor.Meta.Leaderboards.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The leaderboards tab of the main menu.</summary>
public sealed class Main_Leaderboards : ControllerElement<LeaderboardsController>;
