/*
 * Builds a row for each map and challenge of the converter and keeps the rows in step with it.
 * Opening the popup reloads the maps, recreates the rows and subscribes to Changed; closing it
 * unsubscribes. Each row adds a closure to _rowUpdates, and UpdateView runs them all and then sets
 * the buttons. It is called when the converter raises Changed and when a switch is flipped, so the
 * ticks live in the converter's entries and the rows only mirror them.
 */
using Korvex.Vantor.ScenarioEditor.Persistence;

namespace Korvex.Vantor.ScenarioEditor.UI.FilePanel;

/// <summary>The batch converter's screen: a switch for each map and challenge, and the result of each conversion.</summary>
public sealed class ScenarioEditorConvertPopup : Component
{
    [Authored] private ScenarioEditorChallengeConverter _converter = null!;
    [Authored] private ScenarioEditorConvertRow _mapRow = null!;
    [Authored] private ScenarioEditorConvertRow _challengeRow = null!;
    [Authored] private SceneObject _rowParent = null!;
    [Authored] private SceneObject _emptyNotice = null!;
    [Authored] private Button _convertButton = null!;
    [Authored] private Button _resetButton = null!;
    [Authored] private Button _closeButton = null!;

    /// <summary>
    /// Each closure holds a row and its entry, so the list is cleared whenever the rows are
    /// destroyed; otherwise UpdateView would write to dead rows.
    /// </summary>
    private readonly List<Action> _rowUpdates = [];

    private bool IsIdle => _converter.Current is null;

    protected override void OnEnabled()
    {
        // Comes first because the rows are built from Maps, which this call replaces.
        _converter.LoadMaps();
        _converter.Changed += UpdateView;
        _rowUpdates.Clear();
        // Iterates over a copy, so that destroying rows cannot disturb the enumeration of the
        // children.
        foreach (var row in _rowParent.Children.ToArray()) Destroy(row);
        foreach (var map in _converter.Maps) AddRows(map);
        _emptyNotice.SetActive(_converter.Maps.Count == 0);
        UpdateView();
    }

    /// <summary>
    /// Without this, each reopening would add another handler.
    /// </summary>
    protected override void OnDisabled() => _converter.Changed -= UpdateView;

    private void AddRows(ScenarioEditorChallengeConverter.ToggleMap map)
    {
        var mapRow = AddRow(_mapRow, map.MapName, map.ConvertMap, isOn => map.ConvertMap = isOn);
        _rowUpdates.Add(() => mapRow.Show(IsIdle, map.Challenges.Count == 1 ? "1 challenge" : $"{map.Challenges.Count} challenges", isFailure: false));
        foreach (var challenge in map.Challenges)
        {
            var row = AddRow(_challengeRow, challenge.ChallengeName, challenge.ConvertChallenge, isOn => challenge.ConvertChallenge = isOn);
            row.Name = $"{map.MapName}_{challenge.ChallengeName}";
            _rowUpdates.Add(() =>
            {
                // Challenges are hidden while their map is off. ConvertMap starts as false, so
                // newly listed maps appear without their challenges.
                row.Owner.SetActive(map.ConvertMap);
                row.Show(IsIdle, StatusOf(challenge), challenge.Failed);
            });
        }
    }

    private ScenarioEditorConvertRow AddRow(ScenarioEditorConvertRow template, string name, bool isOn, Action<bool> onChanged)
    {
        var row = Templates.Instantiate(template, _rowParent);
        row.Initialize(name, isOn, value =>
        {
            // The entry must change first, because UpdateView reads it to show rows and enable the
            // convert button.
            onChanged(value);
            UpdateView();
        });
        return row;
    }

    /// <summary>
    /// The order matters. The converter sets Converted as soon as it starts a challenge, so the
    /// current one is tested first, and a failed one has both flags, so Failed precedes Converted.
    /// </summary>
    private string StatusOf(ScenarioEditorChallengeConverter.ToggleChallenge challenge) => challenge switch
    {
        _ when challenge == _converter.Current => "Converting",
        { Failed: true } => "Failed, see the log",
        { Converted: true } => "Converted",
        _ => "",
    };

    private void UpdateView()
    {
        foreach (var update in _rowUpdates) update();
        // Failed challenges count as converted, so they can run again only after a reset.
        _convertButton.Interactable = IsIdle && _converter.Selected.Any(static entry => !entry.Challenge.Converted);
        _resetButton.Interactable = IsIdle && _converter.Maps.SelectMany(static map => map.Challenges).Any(static challenge => challenge.Converted);
        _closeButton.Interactable = IsIdle;
    }
}

/// <summary>A map or a challenge in the <see cref="ScenarioEditorConvertPopup"/>.</summary>
public sealed class ScenarioEditorConvertRow : Component
{
    [Authored] private Toggle _toggle = null!;
    [Authored] private Label _label = null!;
    [Authored] private Label _status = null!;
    [Authored] private Color _statusColor;
    [Authored] private Color _failureColor;

    public void Initialize(string name, bool isOn, Action<bool> onChanged)
    {
        Name = _label.Text = name;
        _toggle.IsOn = isOn;
        // Added after IsOn is set, so the initial value is not reported as a change.
        _toggle.OnValueChanged.AddListener(onChanged);
    }

    public void Show(bool isEditable, string status, bool isFailure)
    {
        _toggle.Interactable = isEditable;
        _status.Text = status;
        _status.Color = isFailure ? _failureColor : _statusColor;
    }
}
