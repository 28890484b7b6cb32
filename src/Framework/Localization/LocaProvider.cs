/*
 * Serves texts from the cache and fills that cache from one data loader per language. Each public
 * Tr overload first calls TryFind, which yields either the stored text or a logged fallback. Only
 * a stored text goes on to reference resolution and placeholder replacement; a fallback is
 * returned as it is. FetchLoca must have stored a language, or something else must have put it in
 * the cache, before its lookups can succeed.
 */
using Korvex.Library.Compression;
using Korvex.Library.IO;
using Korvex.Library.Logging;
using Korvex.Library.Serializer;

namespace Korvex.Library.Localization;

/// <inheritdoc/>
public sealed class LocaProvider : ILocaProvider
{
    /// <summary>
    /// LanguageFileLoader checks references with the same marker and the same way of extracting the
    /// id, so change both together.
    /// </summary>
    private const string ReferenceStart = "{tr:";

    // References nest one or two levels deep; anything beyond this limit is a cycle.
    private const int MaxReferenceDepth = 16;

    private readonly ILogger _logger;
    private readonly IReadOnlyDictionary<string, IDataLoader> _dataLoaderByLanguage;
    private readonly ICompressor _compressor;
    private readonly ISerializer _serializer;
    private readonly ILocaCache _locaCache;

    public LocaProvider(
        ILogger logger,
        IReadOnlyDictionary<string, IDataLoader> dataLoaderByLanguage,
        ICompressor compressor,
        ISerializer serializer,
        ILocaCache locaCache)
    {
        _logger = logger;
        _dataLoaderByLanguage = dataLoaderByLanguage;
        _compressor = compressor;
        _serializer = serializer;
        _locaCache = locaCache;
    }

    public bool IsLanguageAvailable(string language) => _locaCache.IsLanguageAvailable(language);

    public bool HasLocaID(string language, string? locaID)
    {
        if (locaID is not null) return _locaCache.HasLocaID(language, locaID);
        _logger.Warn("HasLocaID: LocaID is null! Language: '{0}'", language);
        return false;
    }

    public string Tr(string language, string? locaID) => Tr(language, locaID, referenceDepth: 0);

    /// <summary>
    /// The reference is resolved before formatting, because the placeholders stand in the target
    /// text. If "buy.short" is "{tr:buy}" and "buy" is "Buy {0}", the argument 3 gives "Buy 3".
    /// </summary>
    public string Tr(string language, string? locaID, object?[] args) =>
        TryFind(language, locaID, null, args, out var text) ? Format(ResolveReference(language, text, 0), args) : text;

    public string Tr(string language, string? locaID, string dummyText) =>
        TryFind(language, locaID, dummyText, null, out var text) ? ResolveReference(language, text, 0) : text;

    public string Tr(string language, string? locaID, string dummyText, object?[] args) =>
        TryFind(language, locaID, dummyText, args, out var text)
            ? Format(ResolveReference(language, text, 0), args)
            : text;

    /// <summary>
    /// Passes null as TryFind's args, so named arguments do not appear in the warning about a
    /// missing text.
    /// </summary>
    public string Tr(string language, string? locaID, IReadOnlyDictionary<string, object> args) =>
        TryFind(language, locaID, null, null, out var text) ? ReplaceCustomTags(language, text, args) : text;

    public string Tr(string language, string? locaID, string dummyText, IReadOnlyDictionary<string, object> args) =>
        TryFind(language, locaID, dummyText, null, out var text) ? ReplaceCustomTags(language, text, args) : text;

    /// <summary>
    /// Loads, decompresses and deserializes in turn. A step without a result logs an error and
    /// returns false before the cache is touched, so texts from an earlier load stay in use.
    /// </summary>
    public bool FetchLoca(string language)
    {
        if (!_dataLoaderByLanguage.TryGetValue(language, out var loader))
        {
            _logger.Error("FetchLoca: Not data loader available. Language: '{0}'", language);
            return false;
        }

        _logger.Debug("FetchLoca: Try get loca data from data loader. Language: '{0}'", language);
        if (loader.GetData() is not { Length: > 0 } packed)
        {
            _logger.Error("FetchLoca: Not data available after loading. Language: '{0}'", language);
            return false;
        }

        _logger.Debug("FetchLoca: Try to decompress loca data. Language: '{0}'", language);
        if (_compressor.Decompress(packed) is not { Length: > 0 } bytes)
        {
            _logger.Error("FetchLoca: Not data available after decompression. Language: '{0}'", language);
            return false;
        }

        _logger.Debug("FetchLoca: Try to deserialize loca data. Language: '{0}'", language);
        if (_serializer.Deserialize<SerializedLocaDataContainer>(bytes) is not { } container)
        {
            _logger.Error("FetchLoca: Not data available after deserialization. Language: '{0}'", language);
            return false;
        }

        // A mismatch is only a warning, and the load still counts as successful.
        if (container.LanguageId != language)
        {
            _logger.Warn(
                "FetchLoca: The language of the loca data is different to the name of the loca file! " +
                "Required Language: '{0}', Language of the loca data: '{1}'",
                language, container.LanguageId);
        }

        _logger.Debug("FetchLoca: Try add loca data to cache. Language: '{0}'", language);
        // The key is the id inside the data, not the requested one. After a mismatch, true
        // therefore does not prove that the requested language is available.
        _locaCache.AddLocaData(container.LanguageId, container.Texts);
        return true;
    }

    private string Tr(string language, string? locaID, int referenceDepth) =>
        TryFind(language, locaID, null, null, out var text) ? ResolveReference(language, text, referenceDepth) : text;

    /// <summary>When the id has no text, returns false and outputs the fallback, which must not be formatted.</summary>
    private bool TryFind(string language, string? locaID, string? dummyText, object?[]? args, out string text)
    {
        // The cache answers false for a null id, an unknown language and an unknown id alike; the
        // code below only separates the null case to log it differently.
        if (_locaCache.TryGetLocalizedText(language, locaID, out var found))
        {
            text = found;
            return true;
        }

        if (locaID is null)
        {
            _logger.Warn(
                dummyText is null
                    ? "Tr: LocaID is null, return 'null'! Language: '{0}'"
                    : "Tr: LocaID is null, return dummy text! Language: '{0}'",
                language);
            text = dummyText ?? "{{null}}";
            return false;
        }

        var message = dummyText is null
            ? "Tr: Loca text not found, return LocaID! Language: '{0}', LocaID: '{1}'"
            : "Tr: Loca text not found, return dummy text! Language: '{0}', LocaID: '{1}'";
        if (args is null) _logger.Warn(message, language, locaID);
        else _logger.Warn(message + ", Args: '{2}'", language, locaID, string.Join(", ", args));
        // For the id "shop.title" without a dummy text the result is "{shop.title}", which is no
        // valid format string. That is why callers skip formatting when this method returns false.
        text = dummyText ?? "{" + locaID + "}";
        return false;
    }

    /// <summary>A text that consists of "{tr:" + id + "}" is replaced by the text of that id.</summary>
    private string ResolveReference(string language, string text, int depth)
    {
        if (!text.Contains(ReferenceStart)) return text;

        // Strips the marker and every closing brace from the whole text, so "{tr:shop.title}"
        // becomes "shop.title". Any words around the reference would end up in the id.
        var locaID = text.Replace(ReferenceStart, "").Replace("}", "");
        // Tr calls back into this method with the higher depth, so chains are followed link by
        // link. Starting at 0, sixteen references are followed; a seventeenth gives its id in
        // braces instead of recursing further.
        if (depth < MaxReferenceDepth) return Tr(language, locaID, depth + 1);

        _logger.Warn("Tr: Loca text not found, return LocaID! Language: '{0}', LocaID: '{1}'", language, locaID);
        return "{" + locaID + "}";
    }

    private string Format(string text, object?[] args)
    {
        try
        {
            // Surplus arguments are ignored, but "{2}" with two arguments throws, as does a named
            // tag such as "{price}".
            return string.Format(text, args);
        }
        catch (FormatException exception)
        {
            // A bad format string in a translation must not break the screen that shows it.
            _logger.Error(exception, "Tr: The text '{0}' does not fit its {1} arguments", text, args.Length);
            return text;
        }
    }

    /// <summary>
    /// Replaces the tags one entry at a time, in the dictionary's order. A tag without an entry in
    /// args stays visible in the text, and an entry without a tag has no effect.
    /// </summary>
    private string ReplaceCustomTags(string language, string localizedText, IReadOnlyDictionary<string, object> args)
    {
        foreach (var (name, value) in args)
        {
            // A value may itself be a reference: "{tr:item.sword}" is replaced by that item's text
            // before it is inserted. A null value becomes an empty string.
            var replacement = ResolveReference(language, value?.ToString() ?? "", 0);
            // Case is ignored, so the entry "price" also fills "{Price}".
            localizedText = localizedText.Replace("{" + name + "}", replacement, StringComparison.OrdinalIgnoreCase);
        }

        return localizedText;
    }
}
