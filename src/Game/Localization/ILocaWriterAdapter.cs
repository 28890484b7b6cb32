namespace Korvex.Vantor.Global.Loca.Adapters;

/// <summary>Loads languages and chooses one.</summary>
public interface ILocaWriterAdapter
{
    void InitializeLoca(IReadOnlyList<string> languageIds, string activeLanguageId);

    /// <summary>Loads only the language in use.</summary>
    void InitializeLoca(string activeLanguageId);

    /// <summary>Shows the same placeholder everywhere, so that untranslated texts stand out.</summary>
    void InitializeDebugLoca(string activeLanguageId);

    void SetCurrentLanguage(string languageId);
}
