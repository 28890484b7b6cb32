namespace Korvex.Library.Localization;

/// <summary>Translates loca ids into the current language.</summary>
public interface ILocaService
{
    void Initialize(Logging.ILogger logger, string defaultLanguage, ILocaProvider locaProvider);

    /// <summary>Returns false and changes nothing when the language is not loaded.</summary>
    bool SetLanguage(string language);

    /// <summary>Loads the language first if necessary.</summary>
    bool FetchAndSetLanguage(string language);

    string? GetCurrentLanguage();

    bool HasLocaID(string? locaID);

    string Tr(string? locaID);

    string Tr(string? locaID, string dummyText);

    /// <param name="args">For named placeholders ("{price}").</param>
    string Tr(string? locaID, IReadOnlyDictionary<string, object> args);

    /// <inheritdoc cref="Tr(string, IReadOnlyDictionary{string, object})"/>
    string Tr(string? locaID, string dummyText, IReadOnlyDictionary<string, object> args);
}
