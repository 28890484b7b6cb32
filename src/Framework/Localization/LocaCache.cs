/*
 * Holds one dictionary of texts per language id in memory, and both id queries go through
 * TryGetLocalizedText.
 */
using System.Diagnostics.CodeAnalysis;

namespace Korvex.Library.Localization;

/// <inheritdoc/>
public sealed class LocaCache : ILocaCache
{
    private readonly Dictionary<string, Dictionary<string, string>> _locaDataByLanguage = [];

    public bool IsLanguageAvailable(string language) => _locaDataByLanguage.ContainsKey(language);

    public bool HasLocaID(string language, string? locaID) => TryGetLocalizedText(language, locaID, out _);

    /// <summary>
    /// Keeps the given dictionary itself, not a copy. Even an empty one makes the language
    /// available.
    /// </summary>
    public void AddLocaData(string language, Dictionary<string, string> locaData) =>
        _locaDataByLanguage[language] = locaData;

    public bool TryGetLocalizedText(string language, string? locaID, [NotNullWhen(true)] out string? text)
    {
        // The chain below stops at a null id or unknown language, so the output needs a value
        // beforehand.
        text = null;
        return locaID is not null &&
               _locaDataByLanguage.TryGetValue(language, out var texts) &&
               texts.TryGetValue(locaID, out text);
    }
}
