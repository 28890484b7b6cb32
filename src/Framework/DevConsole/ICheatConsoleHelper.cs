namespace Korvex.Quendel.DevCon;

/// <summary>What the console's button panel asks the game.</summary>
public interface ICheatConsoleHelper
{
    /// <summary>Whether commands of this area are offered now.</summary>
    bool CheatAreaActive(GameArea cheatArea);

    /// <summary>The values offered for parameters of that name, by the text shown; null for free input.</summary>
    IReadOnlyDictionary<string, string>? GetListingsForParameter(string parameterName);

    /// <summary>An extra category of prepared commands, or null.</summary>
    List<CheatV2CheatInfo>? GetQaPresetCheatCategory();
}
