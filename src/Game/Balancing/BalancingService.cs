/*
 * Loads the balancing resources and hands them, together with a few that the client defines, to
 * the static Balancing class. LoadBalancingAsync reads local data in offline mode or when local
 * balancing is chosen, and otherwise asks the backend through Request. Both ways end in
 * Initialize, which logs mistakes outside release builds and then calls Balancing.Init. The two
 * cheat commands change the version override in the build info and restart the game, so that
 * loading runs again.
 */
using System.ComponentModel.DataAnnotations;
using Korvex.Engine.Assets;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.ClientAPI.Balancing;
using Nimbral.Common.Balancing.Model.Item;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;
using Environment = Korvex.Vantor.System.Environment;
using GameArea = Korvex.Quendel.DevCon.GameArea;

namespace Korvex.Vantor.Global.Inventory.Services;

/// <inheritdoc/>
public sealed class BalancingService(IBalancingApiAsync balancingApi) : IBalancingService
{
    /// <summary>
    /// In tickets; the sandbox and the test board share it.
    /// </summary>
    private const int SandboxPrice = 50;

    private static readonly ILogger _logger = LoggerProvider.Get<BalancingService>();

    [CheatCommand("SetBalancingOverride", "Sets an override for the balancing version that the client will connect to.", CheatCategories.BUILD, GameArea.Global)]
    public static void SetBalancingOverride(string versionName)
    {
        _logger.Info("Setting balancing override version to '{0}'", versionName);
        Environment.BuildInfo.SetBalancingOverride(versionName);
        // Must come after the override is set, since the restarted game reads it while loading.
        VantorBootstrapRunner.Restart();
    }

    [CheatCommand("ClearBalancingOverride", "Clears the balancing override", CheatCategories.BUILD, GameArea.Global)]
    public static void ClearBalancingOverride()
    {
        Environment.BuildInfo.ClearBalancingOverride();
        VantorBootstrapRunner.Restart();
    }

    public async Task LoadBalancingAsync(ILogger logger)
    {
        // Checked before the scenario editor is considered, so local data wins there too.
        if (Environment.IsOfflineMode || Environment.UseLocalBalancing)
        {
            _logger.Debug("Loading local balancing!");

            // The build info cannot supply the version: the offline login has cleared it.
            var ownVersion = App.Assets.LoadResource<TextAsset>(ProjectPaths.BALANCING_VERSION_PATH)?.Text.Trim();
            // A missing version asset passes null as the version. If Read returns null, Initialize
            // is skipped and the task still completes normally.
            if (LocalBalancing.Read(Machine.Folders.Content, ownVersion) is { } resources) Initialize(logger, resources);
            return;
        }

        // A failed request throws here, before Initialize, so Balancing is not touched and the
        // caller receives the exception.
        var answer = await Request();
        logger.Info("Successfully retrieved balancing data");
        // An answer without resources still initializes Balancing with the client's own ones.
        Initialize(logger, answer.Resources ?? []);
    }

    private static void Initialize(ILogger logger, List<AbstractResource> resources)
    {
        _logger.Debug("Preparing client side balancing...");
        // Only reports: a structure with mistakes is still passed to Init below.
        if (!Environment.IsReleaseBuild) ReportMistakes(resources.OfType<StructureResource>());
        Balancing.Init(logger, [.. CreateOwnResources(), .. resources]);
    }

    private static void ReportMistakes(IEnumerable<StructureResource> structures)
    {
        // Validate yields one result for each broken rule, so a single structure can log several
        // errors.
        foreach (var mistake in structures.SelectMany(static structure => structure.Validate(new ValidationContext(structure))))
            _logger.Error("Mistake in the balancing: {0}", mistake.ErrorMessage);
    }

    private Task<global::Nimbral.Common.Balancing.BalancingResponse> Request()
    {
        // Only the scenario editor asks for a version by name; the game leaves the choice to the
        // backend.
        if (!Environment.IsScenarioEditor)
        {
            _logger.Debug("Loading balancing from backend!");
            return balancingApi.GetBalancing();
        }

        var version = Environment.BuildInfo.ScenarioEditorBalancingVersionName;
        _logger.Debug("Loading debug balancing ('" + version + "') from backend!");
        return balancingApi.DebugGetBalancing(version ?? "");
    }

    /// <summary>Client-defined resources. They are listed first, so that the backend cannot override them.</summary>
    private static IEnumerable<AbstractResource> CreateOwnResources()
    {
        // Present in every build, whatever the backend sends.
        yield return CreateSandbox();
        if (Environment.IsScenarioEditor)
        {
            yield return new BrushResource
            {
                Id = ResourceId.Of(BalancingConstants.DefaultBrushBalancingRef),
                Name = "SinglePropPlacementBrushConfig",
                ConfigFile = new AssetResource { AssetId = "NatureBrush_SinglePropPlacement_Config" },
                LocaId = "ScenarioEditor_Single_Prop_Placement",
            };
        }

        // Ends the sequence for release builds, so anything yielded below this line exists only in
        // development. A release has the sandbox, plus the brush if it is a scenario editor.
        if (Environment.IsReleaseBuild) yield break;

        // Unlike the sandbox it has no LocaId, location or meta config, so screens that show
        // challenges cannot count on these.
        yield return new ChallengeResource
        {
            Id = ResourceId.Of(BalancingConstants.TestBoardBalancingRef),
            Name = "TestBoard",
            Map = new AssetResource { AssetId = "Map_TestBoard" },
            ChallengeSetup = new AssetResource { AssetId = "Challenge_TestBoard" },
            EntryCost = new ResourceQuantity { ResourceRef = BalancingConstants.TicketsBalancingRef, Quantity = SandboxPrice },
        };
    }

    /// <summary>
    /// The ids of map, setup and meta config are plain strings that the compiler does not check, so
    /// renaming one of those assets means changing it here as well.
    /// </summary>
    private static ChallengeResource CreateSandbox() => new()
    {
        Id = ResourceId.Of(BalancingConstants.DefaultChallengeBalancingRef),
        Name = "Sandbox",
        LocaId = "Challenge_Sandbox",
        LocationLocaId = "Location_Sandbox",
        Map = new AssetResource { AssetId = "Map_Sandbox" },
        ChallengeSetup = new AssetResource { AssetId = "Challenge_Sandbox_Master" },
        ChallengeMetaConfig = new AssetResource { AssetId = "ChallengeMeta_Meadow" }, // it has no picture of its own
        EntryCost = new ResourceQuantity { ResourceRef = BalancingConstants.TicketsBalancingRef, Quantity = SandboxPrice },
    };
}
