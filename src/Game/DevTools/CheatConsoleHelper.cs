using System.Collections.ObjectModel;
using Korvex.Quendel.DevCon;

namespace Korvex.Vantor.Global.DevConsole;

/// <summary>The game's answers to the console's button panel: all commands are offered everywhere, with free input.</summary>
public sealed class CheatConsoleHelper : ICheatConsoleHelper
{
    /// <summary>Awaited before the console is initialized. No listing needs loading.</summary>
    public Task Initialize() => Task.CompletedTask;

    public bool CheatAreaActive(GameArea cheatArea) => true;

    public IReadOnlyDictionary<string, string> GetListingsForParameter(string parameterName) => ReadOnlyDictionary<string, string>.Empty;

    public List<CheatV2CheatInfo> GetQaPresetCheatCategory() => [];
}
