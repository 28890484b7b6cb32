using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Cameras.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.ScenarioEditor.Utils;
using Korvex.Vantor.System.EditorBridge;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Builds a challenge setup from the running editor area: map layers, outlines, cameras and light.</summary>
public static class ChallengeSetupPersistence
{
    /// <summary>The prefix of a record's id when it is used as a dictionary key.</summary>
    private const string RecordKey = "\"{\\\"Index\\\"";

    private static IAreaAdapter Areas => GlobalServices.Require<IViewReferenceContainer>().AreaBounds;

    /// <summary>
    /// Returns a new asset without a file. The live map is not changed. A blank challenge takes only the light of the given setup, or
    /// the one in the scene.
    /// </summary>
    public static ChallengeSetupSettings Persist(
        bool isCreatingNewBlankChallenge, bool isOverwritingExistingChallenge, ChallengeSetupSettings? currentChallengeSetup)
    {
        if (isCreatingNewBlankChallenge)
        {
            // The same fields as a saved challenge has, so that opening and saving it changes nothing.
            var configs = DataReaders.Cache.Require<IConfigDataReader>();
            return new ChallengeSetupSettings
            {
                MapContentJson = ToJson(new PersistentMapDataModel()),
                ChallengeContentJson = ToJson(new ChallengeMapDataModel()),
                MapWithoutChallengeContentJson = ToJson(new PersistentMapDataModel()),
                ChallengeCameraSetup = configs.GetGlobalConfig<DefaultCameraGlobalConfig>().DefaultCameraChallengeSettings.Clone(),
                AreaSettings = configs.GetGlobalConfig<BuildableAreaGlobalConfig>().DefaultAreaSettings,
                EnvironmentSettings = currentChallengeSetup?.EnvironmentSettings ?? ReadEnvironment(),
            };
        }

        if (currentChallengeSetup is null) throw new InvalidOperationException("The file of the loaded challenge cannot be read.");

        // Outlines, cameras and light may have been edited in the file since the challenge was opened.
        TakeOver(currentChallengeSetup.AreaSettings);
        Areas.UpdateSplines();
        var map = EditorInfrastructureProvider.Instance.RuntimeDataCache!.GetModel<CoreDataModel>().MapData.PersistentModel;
        var (challenge, rest) = ExtractChallengeDataFromMap(map);
        return new ChallengeSetupSettings
        {
            MapContentJson = ToJson(map),
            ChallengeContentJson = ToJson(challenge),
            MapWithoutChallengeContentJson = ToJson(rest),
            ChallengeCameraSetup = currentChallengeSetup.ChallengeCameraSetup.Clone(),
            StaticAssetsScene = isOverwritingExistingChallenge ? currentChallengeSetup.StaticAssetsScene : new AssetReference(),
            AreaSettings = ReadOutlines(),
            EnvironmentSettings = currentChallengeSetup.EnvironmentSettings,
        };
    }

    /// <summary>The outlines of the running editor area.</summary>
    public static ChallengeAreaSettings ReadOutlines() => new(
        Areas.GetPolygons(AreaBoundsType.BuildableArea), Areas.GetPolygons(AreaBoundsType.ChallengeArea), Areas.GetPolygons(AreaBoundsType.Camera));

    /// <summary>Replaces the area's outlines where the file has others. The split of the map depends on them.</summary>
    public static void TakeOver(ChallengeAreaSettings outlines)
    {
        Replace(AreaBoundsType.BuildableArea, outlines.BuildableAreaBounds);
        Replace(AreaBoundsType.ChallengeArea, outlines.ChallengeAreaBounds);
        Replace(AreaBoundsType.Camera, outlines.CameraBounds);

        static void Replace(AreaBoundsType type, List<Polygon>? polygons)
        {
            if (polygons is not { Count: > 0 }) return;
            var isSame = SerializationUtils.SerializeToString(polygons) == SerializationUtils.SerializeToString(Areas.GetPolygons(type));
            if (!isSame) Areas.InitializeBoundsArea(polygons, type);
        }
    }

    public static (ChallengeMapDataModel Challenge, PersistentMapDataModel MapWithoutChallenge) ExtractChallengeDataFromMap(PersistentMapDataModel map)
    {
        var challenge = new ChallengeMapDataModel();
        var rest = InitializeMapWithSameLastIds(map);
        ScenarioEditorPersistenceUtils.ExtractMapToChallengeSpace(map, challenge, rest);
        return (challenge, rest);
    }

    /// <summary>An empty map that shares the given map's id counters.</summary>
    public static PersistentMapDataModel InitializeMapWithSameLastIds(PersistentMapDataModel map)
    {
        var empty = new PersistentMapDataModel();
        var from = map.RoadsPersistentModel.Graphs[RoadGraphViewType.Default];
        var to = empty.RoadsPersistentModel.Graphs[RoadGraphViewType.Default];
        to.LastSourcePointId = from.LastSourcePointId;
        to.LastSourceSegmentId = from.LastSourceSegmentId;
        to.LastSourceConnectionNodeId = from.LastSourceConnectionNodeId;
        empty.StructurePersistentModel.LastSourceStructureId = map.StructurePersistentModel.LastSourceStructureId;
        empty.NaturePersistentBrushModel.LastSourceNaturePropId = map.NaturePersistentBrushModel.LastSourceNaturePropId;
        return empty;
    }

    /// <summary>The save format with one record per line, so that a diff shows which records changed.</summary>
    public static string ToJson(PersistentMapDataModel model) =>
        SerializationUtils.SerializeToString(model).Replace(RecordKey, "\n" + RecordKey, StringComparison.Ordinal);

    private static ChallengeEnvironmentSettings ReadEnvironment()
    {
        var sky = SkyController.Current ?? throw new InvalidOperationException("There is no sky in the scene.");
        return new ChallengeEnvironmentSettings(sky, sky.GetComponent<PostVolume>()?.Profile);
    }
}
