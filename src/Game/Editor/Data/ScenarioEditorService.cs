using Korvex.Vantor.ScenarioEditor.Data;

namespace Korvex.Vantor.ScenarioEditor.Services;

/// <summary>Records which map and challenge are loaded. The editor area shows them after its next reload.</summary>
public interface IScenarioEditorService : IGlobalService, IDisposable
{
    void SetCurrentLoadedMapName(string? mapName);

    void SetCurrentLoadedChallengeName(string? challengeName);
}

/// <inheritdoc/>
public sealed class ScenarioEditorService(ScenarioEditorDataWriter writer) : IScenarioEditorService
{
    public void SetCurrentLoadedMapName(string? mapName) => writer.SetCurrentLoadedMapName(mapName);

    public void SetCurrentLoadedChallengeName(string? challengeName) => writer.SetCurrentLoadedChallengeName(challengeName);
}
