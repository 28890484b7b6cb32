/*
 * Maps enum members to scene names; apart from CheatConsole the identifier itself is the name, and
 * undefined values throw.
 */
namespace Korvex.Vantor.System.SceneManagement;

/// <summary>The scenes' names in the content.</summary>
public static class VantorSceneExtensions
{
    public static string GetSceneName(this VantorScenes scene) => scene switch
    {
        VantorScenes.CheatConsole => "Debug_DevConsole",
        _ when Enum.IsDefined(scene) => scene.ToString(),
        _ => throw new NotSupportedException(scene.ToString()),
    };
}
