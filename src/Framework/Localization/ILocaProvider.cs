namespace Korvex.Library.Localization;

/// <summary>
/// Looks texts up in a given language and loads languages on request. A missing text gives the dummy text, or the id in
/// braces.
/// </summary>
public interface ILocaProvider
{
    /// <summary>Loaded, not merely loadable.</summary>
    bool IsLanguageAvailable(string language);

    bool HasLocaID(string language, string? locaID);

    string Tr(string language, string? locaID);

    /// <param name="args">For numbered placeholders ("{0}").</param>
    string Tr(string language, string? locaID, object?[] args);

    string Tr(string language, string? locaID, string dummyText);

    /// <inheritdoc cref="Tr(string, string, object[])"/>
    string Tr(string language, string? locaID, string dummyText, object?[] args);

    /// <param name="args">For named placeholders ("{price}").</param>
    string Tr(string language, string? locaID, IReadOnlyDictionary<string, object> args);

    /// <inheritdoc cref="Tr(string, string, IReadOnlyDictionary{string, object})"/>
    string Tr(string language, string? locaID, string dummyText, IReadOnlyDictionary<string, object> args);

    /// <summary>Loads or reloads a language. False when it has no texts.</summary>
    bool FetchLoca(string language);
}
