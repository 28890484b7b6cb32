namespace Korvex.Vantor.System.SceneManagement;

/// <summary>The scenes that code loads by name.</summary>
public enum VantorScenes
{
    Root = 0,
    GameStartup = 1,
    MainMenu = 2,
    LoadingScreen = 3,
    RoadBuilder = 4,
    ScenarioOverlay = 5,
    CheatConsole = 6,
    Scenario = 7,
}
