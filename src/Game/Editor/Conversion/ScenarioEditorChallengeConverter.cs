using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Services;
using Korvex.Vantor.ScenarioEditor.Utils;

namespace Korvex.Vantor.ScenarioEditor.Persistence;

/// <summary>Loads and saves the selected challenges one after another, so that their layers follow the current rules.</summary>
public sealed class ScenarioEditorChallengeConverter : Component, IController
{
    private static readonly ILogger _logger = LoggerProvider.Get<ScenarioEditorChallengeConverter>();

    private readonly ScenarioEditorChallengeLoader _scenarioEditorChallengeLoader = new();
    [Inject] private IScenarioEditorService _scenarioEditorService = null!;
    [Inject] private ScenarioEditorDataReader _editorData = null!;

    private ScenarioEditorChallengeSaver _challengeSaverController = null!;
    private bool _initialized;

    /// <summary>Raised when a conversion starts or ends, and when the results are cleared.</summary>
    public event Action? Changed;

    /// <summary>The maps that have challenges.</summary>
    public List<ToggleMap> Maps { get; private set; } = [];

    public bool AnyEnabled => Selected.Any();

    /// <summary>Null between runs.</summary>
    public ToggleChallenge? Current { get; private set; }

    /// <summary>The ticked challenges of the ticked maps, in list order.</summary>
    public IEnumerable<(ToggleMap Map, ToggleChallenge Challenge)> Selected =>
        from map in Maps where map.ConvertMap from challenge in map.Challenges where challenge.ConvertChallenge select (map, challenge);

    public void InitializeController(ServiceLocator services)
    {
        // Every conversion reloads the area, which initializes its controllers again.
        if (_initialized) return;

        _initialized = true;
        services.Initialize(_scenarioEditorChallengeLoader);
        var utilities = ScenarioEditorUtilitiesProvider.GetUtilities();
        _challengeSaverController = new ScenarioEditorChallengeSaver(new ScenarioEditorAddressablesController(utilities), utilities);
        LoadMaps();
    }

    /// <summary>Lists the files again. Entries that were listed before keep their ticks and results.</summary>
    public void LoadMaps()
    {
        var maps = new List<ToggleMap>();
        foreach (var name in ScenarioEditorContentUtils.GetMapNames())
        {
            var map = Maps.Find(known => known.MapName == name) ?? new ToggleMap(name);
            map.Challenges = ScenarioEditorContentUtils.GetChallengeNames(name)
                .ConvertAll(challenge => map.Challenges.Find(known => known.ChallengeName == challenge) ?? new ToggleChallenge(challenge));
            if (map.Challenges.Count > 0) maps.Add(map);
        }

        Maps = maps;
    }

    /// <summary>Starts a run over all selected challenges that are not converted yet; does nothing during a run.</summary>
    public void ConvertNextChallenges()
    {
        if (Current is not null) return;

        var (map, challenge) = Selected.FirstOrDefault(static entry => !entry.Challenge.Converted);
        if (map is null) _logger.Info("Finished Conversion. Have a nice day~");
        else Convert(map.MapName, challenge);
        Changed?.Invoke();
    }

    public void CleanupAlreadyConverted()
    {
        foreach (var challenge in Maps.SelectMany(static map => map.Challenges)) challenge.Converted = challenge.Failed = false;
        Changed?.Invoke();
    }

    private void Convert(string mapName, ToggleChallenge challenge)
    {
        _logger.Info("Converting {0} {1}...", mapName, challenge.ChallengeName);
        challenge.Converted = true;
        Current = challenge;
        var previousMap = _editorData.GetCurrentLoadedMapName();
        _scenarioEditorService.SetCurrentLoadedMapName(mapName);
        _scenarioEditorChallengeLoader.LoadChallenge(mapName, challenge.ChallengeName, isLoaded =>
        {
            if (IsDestroyed) return;

            // The previous challenge is still open: under the new map's name, the maker's next save would overwrite another file.
            if (!isLoaded) _scenarioEditorService.SetCurrentLoadedMapName(previousMap);
            challenge.Failed = !isLoaded || !_challengeSaverController.PersistCurrentChallenge();
            Current = null;
            ConvertNextChallenges();
        });
    }

    /// <summary>A map that the batch converter offers, with its challenges.</summary>
    public sealed class ToggleMap(string mapName)
    {
        public string MapName { get; } = mapName;

        public bool ConvertMap { get; set; }

        public List<ToggleChallenge> Challenges { get; set; } = [];
    }

    /// <summary>A challenge that the batch converter offers, with the outcome of its conversion.</summary>
    public sealed class ToggleChallenge(string challengeName)
    {
        public string ChallengeName { get; } = challengeName;

        public bool ConvertChallenge { get; set; } = true;

        /// <summary>The run has reached it; see <see cref="Failed"/> for the outcome.</summary>
        public bool Converted { get; set; }

        /// <summary>It could not be loaded or saved, so its file is unchanged.</summary>
        public bool Failed { get; set; }
    }
}
