using System.Diagnostics.CodeAnalysis;

namespace Korvex.Library.Localization;

/// <summary>The texts of every loaded language.</summary>
public interface ILocaCache
{
    bool IsLanguageAvailable(string language);

    bool HasLocaID(string language, string? locaID);

    /// <summary>Replaces the language's existing texts.</summary>
    void AddLocaData(string language, Dictionary<string, string> locaData);

    bool TryGetLocalizedText(string language, string? locaID, [NotNullWhen(true)] out string? text);
}
