/*
 * Turns map and challenge names into addresses and registers asset ids under them through the
 * editor utilities. A map's group bears the same name as the map's address, and its challenges are
 * entered in that group. The instance methods that start from names all end in SaveAddressables,
 * which does the entry and the address in that order. ScenarioEditorMapCreator creates the group
 * while it writes a map, before the first challenge is saved into it.
 */
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Registers maps and challenges under the addresses by which the balancing data names them.</summary>
public sealed class ScenarioEditorAddressablesController(IScenarioEditorUtilities editorUtilities)
{
    public static string GetGroupName(string mapName) => ScenarioEditorPaths.MapAddress(mapName);

    public static string GetMapAddress(string mapName) => ScenarioEditorPaths.MapAddress(mapName);

    public static string GetChallengeAddress(string mapName, string challengeName) => ScenarioEditorPaths.ChallengeAddress(mapName, challengeName);

    public void CreateMapAddressablesGroup(string mapName, string mapAssetGuid)
    {
        using var timing = new StopwatchScope("Creating addressables group for new map");
        // The group comes first because the entry made next names it as its target.
        editorUtilities.CreateAddressablesGroup(
            GetGroupName(mapName), setAsDefaultGroup: false, readOnly: false, postEvent: true, ScenarioEditorConstants.ADDRESSABLES_GROUP_TEMPLATE_PATH);
        SaveAddressables(mapAssetGuid, GetGroupName(mapName), GetMapAddress(mapName));
    }

    public void SaveChallengeToAddressables(string mapName, string challengeName, string challengeAssetGuid)
    {
        using var timing = new StopwatchScope("Saving challenge to addressables");
        SaveAddressables(challengeAssetGuid, GetGroupName(mapName), GetChallengeAddress(mapName, challengeName));
    }

    public void SaveStaticAssetsSceneToAddressables(string mapName, string challengeName, string sceneAssetGuid)
    {
        using var timing = new StopwatchScope("Saving static assets scene to addressables");
        SaveAddressables(sceneAssetGuid, GetGroupName(mapName), GetChallengeAddress(mapName, challengeName));
    }

    public void SaveAddressables(string assetGuid, string groupName, string assetAddress)
    {
        // The entry must precede the address: ScenarioEditorUtilities throws here for an id that
        // is not in the catalogue, so no address is set for it.
        editorUtilities.CreateOrMoveAddressablesEntry(assetGuid, groupName, readOnly: false, postEvent: true);
        editorUtilities.SetAddressableAssetAddress(assetGuid, assetAddress);
    }
}
