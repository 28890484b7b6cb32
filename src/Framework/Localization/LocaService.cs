/*
 * Remembers the current language and passes it with each lookup to the ILocaProvider, which does
 * the actual work. Initialize, called directly or by the second constructor, must come first,
 * since lookups and language changes go through Provider, which throws until then. SetLanguage
 * only switches to a loaded language, while FetchAndSetLanguage can load it on the way.
 */
using Korvex.Library.Logging;

namespace Korvex.Library.Localization;

/// <inheritdoc/>
public sealed class LocaService : ILocaService
{
    private ILogger? _logger;
    private string? _language;
    private ILocaProvider? _locaProvider;

    public LocaService()
    {
    }

    public LocaService(ILogger logger, string defaultLanguage, ILocaProvider locaProvider) =>
        Initialize(logger, defaultLanguage, locaProvider);

    public bool IsInitialized => _locaProvider is not null && _logger is not null;

    private ILocaProvider Provider => IsInitialized
        ? _locaProvider!
        : throw new InvalidOperationException("LocaService: Trying to access loca before initializing!");

    public void Initialize(ILogger logger, string defaultLanguage, ILocaProvider locaProvider)
    {
        _logger = logger;
        // Neither loaded nor checked here. Until its texts are loaded, lookups give the provider's
        // fallbacks.
        _language = defaultLanguage;
        _locaProvider = locaProvider;
    }

    public bool SetLanguage(string language)
    {
        if (!Provider.IsLanguageAvailable(language)) return false;
        _language = language;
        return true;
    }

    public bool FetchAndSetLanguage(string language)
    {
        // A language that is already loaded is not fetched again, so this method does not refresh
        // its texts.
        if (SetLanguage(language)) return true;

        if (!Provider.FetchLoca(language))
        {
            _logger!.Error("FetchAndSetLanguage: Cannot fetch language '{0}'", language);
            return false;
        }

        // Checked again because LocaProvider stores texts under the id found in the data, so a
        // successful fetch may have loaded a different language.
        if (SetLanguage(language)) return true;

        _logger!.Error("FetchAndSetLanguage: Language is not available! Language: '{0}'", language);
        return false;
    }

    /// <summary>
    /// Does not use Provider, so before Initialize it returns null instead of throwing.
    /// </summary>
    public string? GetCurrentLanguage() => _language;

    public bool HasLocaID(string? locaID) => Provider.HasLocaID(_language!, locaID);

    public string Tr(string? locaID) => Provider.Tr(_language!, locaID);

    public string Tr(string? locaID, string dummyText) => Provider.Tr(_language!, locaID, dummyText);

    public string Tr(string? locaID, IReadOnlyDictionary<string, object> args) => Provider.Tr(_language!, locaID, args);

    public string Tr(string? locaID, string dummyText, IReadOnlyDictionary<string, object> args) =>
        Provider.Tr(_language!, locaID, dummyText, args);
}
