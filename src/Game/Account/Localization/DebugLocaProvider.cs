/*
 * Answers each translation request with one fixed text, so that words which bypass localization
 * stand out. Language, id, fallback and arguments are ignored. The checks and FetchLoca report
 * success, so callers see no reason to look elsewhere.
 */
using Korvex.Library.Localization;

namespace Korvex.Vantor.Global.Loca.Providers;

/// <summary>Gives the same dummy for every text: whatever else is on the screen was never translated.</summary>
public sealed class DebugLocaProvider : ILocaProvider
{
    public const string DUMMY_TEXT = "%%%%%%%";

    public bool IsLanguageAvailable(string language) => true;

    /// <summary>
    /// True even for a null id, in keeping with Tr, which returns the dummy for it as well.
    /// </summary>
    public bool HasLocaID(string language, string? locaID) => true;

    public string Tr(string language, string? locaID) => DUMMY_TEXT;

    /// <summary>
    /// The arguments are not formatted in, so a wrong placeholder does not show up with this
    /// provider.
    /// </summary>
    public string Tr(string language, string? locaID, object?[] args) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, string dummyText) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, string dummyText, object?[] args) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, IReadOnlyDictionary<string, object> args) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, string dummyText, IReadOnlyDictionary<string, object> args) => DUMMY_TEXT;

    public bool FetchLoca(string language) => true;
}
