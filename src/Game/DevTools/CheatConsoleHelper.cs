using Korvex.Nimbral.SchedulingEditor;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.Tutorial.Authoring;
using Korvex.Vantor.Global.Tutorial.Config;
using Korvex.Vantor.System.AssetLoading;
using Nimbral.Common.Balancing.Model.Tutorial;

namespace Korvex.Vantor.Global.DevConsole;

/// <summary>
/// Supplies the game's data to the console's button panel: all commands are offered everywhere, some with a list of choices.
/// </summary>
public sealed class CheatConsoleHelper : ICheatConsoleHelper
{
    private readonly List<TutorialModuleConfig> _tutorialModules = [];

    /// <summary>Loads the tutorial modules for the listings. Awaited before the console is initialized.</summary>
    public async Task Initialize()
    {
        foreach (var module in Balancing.GetAll<TutorialResource>().SelectMany(static tutorial => tutorial.Modules ?? []))
        {
            if (module.ConfigId?.AssetId is { } key && await Assets.LoadAssetAsync<TutorialModuleConfig>(key) is { } config)
                _tutorialModules.Add(config);
        }
    }

    public bool CheatAreaActive(GameArea cheatArea) => true;

    /// <summary>Values by display name. Repeated names are numbered: "Name", "Name (2)".</summary>
    public IReadOnlyDictionary<string, string> GetListingsForParameter(string parameterName)
    {
        IEnumerable<(string Name, string Value)> choices = parameterName switch
        {
            "challengeGuid" => ScheduleEvents.SchedulableChallenges().Select(static challenge => (challenge.Name ?? "", challenge.Id.Guid.ToString())),
            "tutorialStepId" => _tutorialModules.SelectMany(static module => module.Steps).Select(static step => (step.Name, step.Id)),
            "tutorialElementId" => TutorialUiDataProvider.GetUiElementsDropdown().Select(static item => (item.Value.ToString(), item.Value.UiId)),
            "tutorialModuleId" => _tutorialModules.Select(static module => (module.ShortName, module.Id)),
            _ => [],
        };
        var listing = new Dictionary<string, string>();
        foreach (var (name, value) in choices)
        {
            var shown = name;
            for (var number = 2; !listing.TryAdd(shown, value); number++) shown = $"{name} ({number})";
        }

        return listing;
    }

    public List<CheatV2CheatInfo> GetQaPresetCheatCategory() => [];
}
