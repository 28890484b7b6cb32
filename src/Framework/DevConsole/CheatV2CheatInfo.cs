namespace Korvex.Quendel.DevCon;

/// <summary>A command as a button of the console's panel.</summary>
/// <param name="CheatName">The command name.</param>
/// <param name="DisplayName">The button's label.</param>
public readonly record struct CheatV2CheatInfo(
    string CheatName, List<CheatV2ParameterInfo> ParameterInfos, string DisplayName);
