namespace Korvex.Quendel.DevCon;

/// <summary>Supplies game data to the console's button panel.</summary>
public interface ICheatConsoleHelper
{
    /// <summary>Whether commands of this area are offered now.</summary>
    bool CheatAreaActive(GameArea cheatArea);

    /// <summary>The values offered for parameters of that name, keyed by display text; null for free input.</summary>
    IReadOnlyDictionary<string, string>? GetListingsForParameter(string parameterName);

    /// <summary>An extra category of prepared commands, or null.</summary>
    List<CheatV2CheatInfo>? GetQaPresetCheatCategory();
}
