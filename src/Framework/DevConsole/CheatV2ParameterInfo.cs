namespace Korvex.Quendel.DevCon;

/// <summary>An input that the console's panel offers for a command.</summary>
/// <param name="DefaultValue">Null when the parameter has none.</param>
public readonly record struct CheatV2ParameterInfo(string ParameterName, Type ParameterType, object? DefaultValue);
