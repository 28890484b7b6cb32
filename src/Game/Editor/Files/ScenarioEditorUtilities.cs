using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.UI;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Utils;

/// <summary>The maker program's utilities, which work on the content folder.</summary>
public class ScenarioEditorUtilities(AssetWriter writer) : IScenarioEditorUtilities
{
    /// <summary>Kept, so that an open challenge can still be saved after a change of branch has deleted its file.</summary>
    private (string Path, ChallengeSetupSettings Setup)? _lastSetup;

    public Task<bool> DisplayDialog(string title, string message, string ok, string cancel) =>
        Find.First<ScenarioEditorDialog>()?.Show(title, message, ok, cancel) ?? Task.FromResult(false);

    public string GetAssetPath(EngineObject assetObject) => ScenarioEditorPaths.FromContentPath(writer.PathOf(assetObject));

    public T? LoadAssetAtPath<T>(string path)
        where T : class =>
        writer.Load<T>(ScenarioEditorPaths.ToContentPath(path));

    public string AssetPathToGuid(string path) => writer.IdOf(ScenarioEditorPaths.ToContentPath(path));

    public virtual bool CopyAsset(string path, string newPath) =>
        writer.Copy(ScenarioEditorPaths.ToContentPath(path), ScenarioEditorPaths.ToContentPath(newPath));

    public virtual void CreateAsset(DataAsset asset, string path) => writer.Create(asset, ScenarioEditorPaths.ToContentPath(path));

    /// <summary>Nothing is ever pending: the writer stores each asset at once.</summary>
    public void SaveAssets()
    {
    }

    public void Refresh() => writer.Refresh();

    /// <summary>The sandbox's while no challenge is loaded.</summary>
    public ChallengeSetupSettings? GetCurrentChallengeSetupSettings()
    {
        var path = DataReaders.Cache.Find<ScenarioEditorDataReader>() is { HasChallenge: true } editor
            ? ScenarioEditorPaths.Challenge(editor.GetCurrentLoadedMapName()!, editor.GetCurrentLoadedChallengeName()!)
            : ScenarioEditorConstants.DEFAULT_CHALLENGE_PATH;
        if (LoadSetup(path) is { } setup) _lastSetup = (path, setup);
        return _lastSetup?.Path == path ? _lastSetup?.Setup : null;
    }

    public string? FindProblem(string path) => writer.FindProblem(ScenarioEditorPaths.ToContentPath(path));

    public ChallengeSetupSettings? LoadChallengeSetup(string challengeName, string mapName) => LoadSetup(ScenarioEditorPaths.Challenge(mapName, challengeName));

    public string BuildChallengePath(string challengeName, string mapName, string extension) =>
        Path.ChangeExtension(ScenarioEditorPaths.Challenge(mapName, challengeName), extension);

    /// <summary>The catalogue's only groups are folders, and a map's folder exists before its assets do.</summary>
    public void CreateAddressablesGroup(string groupName, bool setAsDefaultGroup, bool readOnly, bool postEvent, string groupTemplatePath)
    {
    }

    /// <summary>Every file in the catalogue is addressable, so this only verifies that the file is in it.</summary>
    public void CreateOrMoveAddressablesEntry(string guid, string targetGroupName, bool readOnly, bool postEvent)
    {
        if (writer.AddressOf(guid).Length == 0) throw new InvalidOperationException($"The asset for the group '{targetGroupName}' is not in the catalogue.");
    }

    public string GetAddressableAssetAddress(string guid) => writer.AddressOf(guid);

    public void SetAddressableAssetAddress(string guid, string address) => writer.SetAddress(guid, address);

    public bool IsAddressTaken(string address) => writer.AddressOf(address).Length > 0;

    private ChallengeSetupSettings? LoadSetup(string path) => writer.LoadAgain<ChallengeSetupSettings>(ScenarioEditorPaths.ToContentPath(path));
}

/// <summary>Supplies the utilities of the running program: working ones in the maker program, the null object elsewhere.</summary>
public static class ScenarioEditorUtilitiesProvider
{
    private static readonly HostValue<IScenarioEditorUtilities> _utilities = new(static () =>
        App.AssetWriter is { } writer ? new ScenarioEditorUtilities(writer) : new ScenarioEditorUtilsNullImpl());

    public static IScenarioEditorUtilities GetUtilities() => _utilities.Value;
}
