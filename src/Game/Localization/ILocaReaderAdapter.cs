namespace Korvex.Vantor.Global.Loca.Adapters;

/// <summary>Reads texts of the language in use.</summary>
public interface ILocaReaderAdapter
{
    string GetCurrentLanguage();

    bool HasLocaId(string? locaId);

    string Tr(string? locaId);

    string Tr(string? locaId, string dummyText);

    string Tr(string? locaId, IReadOnlyDictionary<string, object> args);

    string Tr(string? locaId, string dummyText, IReadOnlyDictionary<string, object> args);
}
