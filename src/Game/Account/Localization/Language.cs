namespace Korvex.Vantor.Global.Loca.Data;

/// <summary>A language of the game.</summary>
/// <param name="Id">The name of its file.</param>
/// <param name="CultureName">Decides how numbers and dates are written.</param>
/// <param name="NativeName">What its speakers call it.</param>
public readonly record struct Language(string Id, string CultureName, string NativeName);
