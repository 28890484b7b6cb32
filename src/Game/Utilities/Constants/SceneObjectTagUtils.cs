namespace Korvex.Vantor.Utilities;

/// <summary>The tags by which code recognises scene objects, such as the build menu.</summary>
public static class SceneObjectTagUtils
{
    /// <summary>The build menu's list: a structure that is dropped on it is not placed.</summary>
    public const string BuildInventory = "BuildInventory";

    public const string ScenarioEditorBuildInventory = BuildInventory;
}
