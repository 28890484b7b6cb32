namespace Korvex.Vantor.ScenarioEditor.Data;

/// <summary>Which map and challenge the editor shows. Null or white space means none.</summary>
public sealed class ScenarioEditorData
{
    public string? CurrentLoadedMapName { get; set; }

    public string? CurrentLoadedChallengeName { get; set; }
}

/// <summary>Reads the names of the loaded map and challenge.</summary>
public sealed class ScenarioEditorDataReader(ScenarioEditorData data) : IDataReader
{
    public bool HasMap => !string.IsNullOrWhiteSpace(data.CurrentLoadedMapName);

    public bool HasChallenge => HasMap && !string.IsNullOrWhiteSpace(data.CurrentLoadedChallengeName);

    public string? GetCurrentLoadedMapName() => data.CurrentLoadedMapName;

    public string? GetCurrentLoadedChallengeName() => data.CurrentLoadedChallengeName;
}

/// <summary>Changes the names; only the service holds it.</summary>
public sealed class ScenarioEditorDataWriter(ScenarioEditorData data) : IDataWriter
{
    public void SetCurrentLoadedMapName(string? mapName) => data.CurrentLoadedMapName = mapName;

    public void SetCurrentLoadedChallengeName(string? challengeName) => data.CurrentLoadedChallengeName = challengeName;
}
