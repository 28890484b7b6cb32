using Korvex.Library.Localization;

namespace Korvex.Vantor.Global.Loca.Providers;

/// <summary>Returns the same placeholder for every text, so that unlocalized texts stand out.</summary>
public sealed class DebugLocaProvider : ILocaProvider
{
    public const string DUMMY_TEXT = "%%%%%%%";

    public bool IsLanguageAvailable(string language) => true;

    public bool HasLocaID(string language, string? locaID) => true;

    public string Tr(string language, string? locaID) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, object?[] args) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, string dummyText) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, string dummyText, object?[] args) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, IReadOnlyDictionary<string, object> args) => DUMMY_TEXT;

    public string Tr(string language, string? locaID, string dummyText, IReadOnlyDictionary<string, object> args) => DUMMY_TEXT;

    public bool FetchLoca(string language) => true;
}
