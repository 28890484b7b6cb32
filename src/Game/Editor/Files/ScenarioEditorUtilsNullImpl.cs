using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.ScenarioEditor.Utils;

/// <summary>Null object for the programs that cannot write content.</summary>
public sealed class ScenarioEditorUtilsNullImpl : IScenarioEditorUtilities
{
    public Task<bool> DisplayDialog(string title, string message, string ok, string cancel) => Task.FromResult(false);

    public string GetAssetPath(EngineObject assetObject) => "";

    public T? LoadAssetAtPath<T>(string path)
        where T : class => null;

    public string AssetPathToGuid(string path) => "";

    public bool CopyAsset(string path, string newPath) => false;

    public void CreateAsset(DataAsset asset, string path) { }

    public void SaveAssets() { }

    public void Refresh() { }

    public ChallengeSetupSettings? GetCurrentChallengeSetupSettings() => null;

    public string? FindProblem(string path) => null;

    public ChallengeSetupSettings? LoadChallengeSetup(string challengeName, string mapName) => null;

    public string? BuildChallengePath(string challengeName, string mapName, string extension) => null;

    public void CreateAddressablesGroup(string groupName, bool setAsDefaultGroup, bool readOnly, bool postEvent, string groupTemplatePath) { }

    public void CreateOrMoveAddressablesEntry(string guid, string targetGroupName, bool readOnly, bool postEvent) { }

    public string GetAddressableAssetAddress(string guid) => "";

    public void SetAddressableAssetAddress(string guid, string address) { }

    public bool IsAddressTaken(string address) => false;
}
