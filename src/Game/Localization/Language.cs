namespace Korvex.Vantor.Global.Loca.Data;

/// <summary>A supported language.</summary>
/// <param name="Id">The language file's name.</param>
/// <param name="CultureName">Selects number and date formatting.</param>
/// <param name="NativeName">The language's name in that language.</param>
public readonly record struct Language(string Id, string CultureName, string NativeName);
