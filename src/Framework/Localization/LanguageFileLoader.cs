/*
 * Load turns one ".language" file into a text asset. It parses the file, loads each listed part as
 * a TextTable, and merges them through Add into a single dictionary. ReportBrokenReferences then
 * checks that dictionary, and the result is serialized and finally compressed.
 * LocaProvider.FetchLoca unpacks in the reverse order, so a change to either step here must be
 * matched there.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Library.Compression;
using Korvex.Library.Serializer.Protobuf;

namespace Korvex.Library.Localization;

/// <summary>
/// Reads ".language" files, which list a language's text tables, and packs them into the runtime format. Authors edit plain
/// text, while the game reads one format regardless of a language's source.
/// </summary>
internal sealed class LanguageFileLoader : IAssetLoader
{
    /// <summary>
    /// Must equal the constant in LocaProvider, which resolves at run time the references checked
    /// here.
    /// </summary>
    private const string ReferenceStart = "{tr:";

    public IReadOnlyList<string> Extensions { get; } = [".language"];

    public EngineObject? Load(AssetFile file)
    {
        if (file.Parse() is not { } root) return null;

        var texts = new Dictionary<string, string>();
        foreach (var part in root.Items)
        {
            if (file.LoadDependency<TextTable>(part) is { } table) Add(table, texts, file, part.Place);
        }

        // Runs only after the merge, because a text may refer to an id from a later table.
        ReportBrokenReferences(texts, file);
        var language = new SerializedLocaDataContainer { LanguageId = file.Name, Texts = texts };
        return new TextAsset(file.Name, new ZlibGZipCompressor().Compress(new ProtobufSerializer().SerializeToBytes(language)));
    }

    private static void Add(TextTable table, Dictionary<string, string> texts, AssetFile file, ContentLocation place)
    {
        foreach (var (id, text) in table.Texts)
        {
            // The first table that defines an id wins; a later duplicate is reported and ignored.
            if (!texts.TryAdd(id, text)) file.Report(place, $"'{id}' of {table.Name} is already defined");
        }
    }

    private static void ReportBrokenReferences(Dictionary<string, string> texts, AssetFile file)
    {
        foreach (var (id, text) in texts)
        {
            if (!text.Contains(ReferenceStart)) continue;
            // Mirrors LocaProvider.ResolveReference: "{tr:shop.title}" yields "shop.title", while
            // "Buy {tr:coin}" yields "Buy coin", which is reported unless such an id exists.
            var target = text.Replace(ReferenceStart, "").Replace("}", "");
            if (!texts.ContainsKey(target)) file.Report($"the text of '{id}' refers to '{target}', which is not defined");
        }
    }
}
