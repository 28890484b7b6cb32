/*
 * Gives the scene's areas their outlines, from the challenge where it defines some and from the
 * global defaults where it does not. CreateAreaBounds fetches the scene's adapter and the
 * defaults, then runs Create per area type, so one area can use defaults while another keeps its
 * own outlines. The view references and the config reader must be registered before the call.
 */
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.Core.Scenario;

/// <summary>Applies a challenge's outlines to the loaded scene.</summary>
public sealed class AreaBoundsCreator
{
    private static readonly ILogger _logger = LoggerProvider.Get<AreaBoundsCreator>();

    public void CreateAreaBounds(ChallengeAreaSettings challengeAreaSettings)
    {
        var areas = GlobalServices.Require<IViewReferenceContainer>().AreaBounds;
        var defaults = DataReaders.Cache.Require<IConfigDataReader>().GetGlobalConfig<BuildableAreaGlobalConfig>().DefaultAreaSettings;
        Create(areas, AreaBoundsType.BuildableArea, challengeAreaSettings.BuildableAreaBounds, defaults.BuildableAreaBounds);
        Create(areas, AreaBoundsType.Camera, challengeAreaSettings.CameraBounds, defaults.CameraBounds);
        if (System.Environment.IsScenarioEditor)
            Create(areas, AreaBoundsType.ChallengeArea, challengeAreaSettings.ChallengeAreaBounds, defaults.ChallengeAreaBounds);
    }

    private static void Create(IAreaAdapter areas, AreaBoundsType boundsType, List<Polygon>? polygons, List<Polygon>? defaults)
    {
        // The pattern catches null as well as an empty list.
        if (polygons is not { Count: > 0 })
        {
            _logger.Warn("Using default {0} settings due to points are {1}", boundsType, polygons is null ? "null" : "empty");
            polygons = defaults;
        }

        // Missing defaults become an empty list, which PolygonalSplineArea.Initialize treats as no
        // change.
        areas.InitializeBoundsArea(polygons ?? [], boundsType);
    }
}
