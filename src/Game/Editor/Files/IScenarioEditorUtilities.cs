using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.ScenarioEditor.Utils;

/// <summary>The editor's access to assets and dialogs. Paths are project paths (<see cref="ScenarioEditorPaths"/>).</summary>
public interface IScenarioEditorUtilities
{
    /// <summary>Shows a modal question; true when the maker chose <paramref name="ok"/>. An empty text hides the cancel button.</summary>
    Task<bool> DisplayDialog(string title, string message, string ok, string cancel);

    /// <summary>Empty for an asset without a file.</summary>
    string GetAssetPath(EngineObject assetObject);

    /// <summary>Null when there is no valid asset of this type.</summary>
    T? LoadAssetAtPath<T>(string path)
        where T : class;

    /// <summary>Empty when there is no such asset.</summary>
    string AssetPathToGuid(string path);

    /// <summary>Overwrites the target. Returns false after logging a failure.</summary>
    bool CopyAsset(string path, string newPath);

    /// <summary>Writes or replaces a file; throws when it cannot.</summary>
    void CreateAsset(DataAsset asset, string path);

    /// <summary>Flushes pending writes.</summary>
    void SaveAssets();

    /// <summary>Rescans the assets after files were written or deleted directly.</summary>
    void Refresh();

    /// <summary>
    /// The setup that the editor area shows, as its file is now. Without the file it is the last one that was read, and null if there
    /// was none.
    /// </summary>
    ChallengeSetupSettings? GetCurrentChallengeSetupSettings();

    /// <summary>The first error in a file that was loaded, or null. The loaded asset lacks the values with errors.</summary>
    string? FindProblem(string path);

    ChallengeSetupSettings? LoadChallengeSetup(string challengeName, string mapName);

    /// <param name="challengeName">The challenge's name, without prefix.</param>
    /// <param name="mapName">The map's name, without prefix.</param>
    /// <param name="extension">With its dot.</param>
    string? BuildChallengePath(string challengeName, string mapName, string extension);

    void CreateAddressablesGroup(string groupName, bool setAsDefaultGroup, bool readOnly, bool postEvent, string groupTemplatePath);

    void CreateOrMoveAddressablesEntry(string guid, string targetGroupName, bool readOnly, bool postEvent);

    string GetAddressableAssetAddress(string guid);

    void SetAddressableAssetAddress(string guid, string address);

    /// <summary>Whether any asset, of any map or none, has this address.</summary>
    bool IsAddressTaken(string address);
}
