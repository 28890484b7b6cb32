using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.SceneManagement;
using Korvex.Vantor.System.Startup.ScenarioSteps;

namespace Korvex.Vantor.Core;

/// <summary>Has the files of the building area read in the background while the loading screen fades in, before the loading steps need them.</summary>
internal static class ScenarioFiles
{
    public static void ReadAhead()
    {
        var keys = new List<object> { nameof(VantorScenes.Scenario) };
        if (QuendelContainer.Get<IUiDirector>() is UiDirector director && director.Setup.GameAreas.TryGetValue(UiGameAreas.Scenario, out var screens))
        {
            var elements = screens.StatesToLoad.SelectMany(static state => state.Elements);
            keys.AddRange(elements.Select(static element => element.Element.Source).OfType<AddressableTemplateSource>().Select(static source => source.AssetReference));
        }

        if (CurrentChallenge.Resource is { } challenge) keys.AddRange([challenge.Map.AssetId!, challenge.ChallengeSetup.AssetId!]);
        App.Assets.ReadAhead(keys);
    }
}
