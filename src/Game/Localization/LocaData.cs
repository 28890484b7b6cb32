namespace Korvex.Vantor.Global.Loca.Data;

/// <summary>The languages that players can choose from.</summary>
public sealed record LocaData(string DefaultLanguageId, List<Language> AvailableLanguages);
