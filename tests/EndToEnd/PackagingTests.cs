/*
 * Starts a scenario and checks that the packaged data is complete: the global configs load, no
 * service was skipped for want of its scene object, and the tutorial challenge named in the
 * balancing matches the one in the text asset.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.EndToEnd;

public sealed class PackagingTests
{
    [Fact]
    public void A_scenario_finds_every_global_config_and_every_scene_object_that_its_services_update()
    {
        using var game = new PlayedGame();
        game.Start();

        var reader = new ConfigDataReader();
        // The config type is only known at run time, so the parameterless generic overload is
        // picked by reflection and closed over each listed type. A config that comes back null
        // fails the type check as well.
        var load = typeof(ConfigDataReader).GetMethod(nameof(reader.GetGlobalConfig), genericParameterCount: 1, [])!;
        Assert.All(ConfigDataReader.ConfigTypes, type => Assert.IsType(type, load.MakeGenericMethod(type).Invoke(reader, null)));
        Assert.DoesNotContain(game.Host.Log.Lines, static line => line.Text.Contains("Skipping side effect registration"));
        Assert.Equal(
            BalancingConstants.TutorialChallengeBalancingRef.Get().Name,
            EngineHost.Current.Assets.LoadResource<TextAsset>(ProjectPaths.TUTORIAL_CHALLENGE_PATH)?.Text.Trim());
    }
}
