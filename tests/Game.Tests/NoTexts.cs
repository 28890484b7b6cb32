/*
 * Gives calls with a dummy text that text back and the others the id, or an empty string when the
 * id is null.
 */
using Korvex.Vantor.Global.Loca.Adapters;

namespace Korvex.Vantor.Tests;

/// <summary>A language in which nothing is translated.</summary>
public sealed class NoTexts : ILocaReaderAdapter
{
    public string GetCurrentLanguage() => "English";

    public bool HasLocaId(string? id) => false;

    public string Tr(string? id) => id ?? "";

    public string Tr(string? id, string dummyText) => dummyText;

    /// <summary>
    /// The arguments are ignored, so placeholders in an id stay as they are.
    /// </summary>
    public string Tr(string? id, IReadOnlyDictionary<string, object> args) => Tr(id);

    public string Tr(string? id, string dummyText, IReadOnlyDictionary<string, object> args) => dummyText;
}
