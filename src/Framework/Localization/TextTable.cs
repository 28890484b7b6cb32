using Korvex.Engine;
using Korvex.Engine.Content;

namespace Korvex.Library.Localization;

/// <summary>Texts of one language by loca id, as they are written in a ".texts" file. Several make up a language.</summary>
public sealed class TextTable(IReadOnlyDictionary<string, string> texts) : EngineObject
{
    public IReadOnlyDictionary<string, string> Texts => texts;

    /// <summary>The ids of all texts; null if a file of texts is invalid, because everything that uses them would be reported too.</summary>
    public static HashSet<string>? FindIds(ContentCheck check)
    {
        var tables = check.Assets.Select(static asset => asset.Asset).OfType<TextTable>().ToList();
        var files = check.Catalogue.Entries.Count(static entry => entry.Extension == TextTableLoader.Extension);
        return tables.Count == files ? [.. tables.SelectMany(static table => table.Texts.Keys)] : null;
    }
}
