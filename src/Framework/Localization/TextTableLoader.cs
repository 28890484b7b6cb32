/*
 * Load parses a file into a TextTable, which LanguageFileLoader later merges with others into a
 * language.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Library.Localization;

/// <summary>Reads ".texts" files: one loca id and its text per line.</summary>
internal sealed class TextTableLoader : IAssetLoader
{
    /// <summary>
    /// Also used by TextTable.FindIds to count the files it expects tables for.
    /// </summary>
    public const string Extension = ".texts";

    public IReadOnlyList<string> Extensions { get; } = [Extension];

    public EngineObject? Load(AssetFile file)
    {
        if (file.Parse() is not { } root) return null;

        var texts = new Dictionary<string, string>();
        foreach (var (id, text) in root.Entries)
        {
            // A bad entry is reported and left out, while the others still load. If an id repeats,
            // the later text wins.
            if (text.Kind == ContentNodeKind.Text) texts[id.Text] = text.Text;
            else file.Report(text.Place, $"a text is expected for '{id.Text}'");
        }

        if (root.Kind != ContentNodeKind.Map) file.Report(root.Place, "loca ids with their texts are expected");
        return new TextTable(texts);
    }
}
