/*
 * Finds mistakes in the server's files before the server meets them, and reports each with file,
 * line and column instead of stopping at the first. Check reads all files into a table, then goes
 * through each version folder to collect ids and test its records, and last tests the files in the
 * root, which refer to those ids. That order matters, because the sets of records, challenges and
 * items are complete only after the last version. Guard turns the exceptions of reading and
 * parsing into reports.
 */
using System.ComponentModel.DataAnnotations;
using System.Text.RegularExpressions;
using Korvex.Engine.Content;
using Korvex.Library.Localization;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Challenges;
using Korvex.LocalServices.Shop;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Caldor;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Store;
using YamlDotNet.Core;

namespace Korvex.ContentChecks;

/// <summary>Checks the files that the local services read: the balancing records, the schedule, the shops and the house players' designs.</summary>
internal sealed class ServerFiles
{
    /// <summary>
    /// In minutes, so 1440.
    /// </summary>
    private const int LongestPeriod = 24 * 60;

    private readonly string _content;
    private readonly string _root;
    private readonly ContentCatalogue _catalogue;
    /// <summary>
    /// Null when there are no texts to compare with; CheckTexts then does nothing.
    /// </summary>
    private readonly HashSet<string>? _texts;
    private readonly CaldorResourceReader _reader = new();
    private readonly CaldorResourceParser _parser = new(refuseUnknownKeys: true);
    /// <summary>
    /// Every file that was read, by its path as enumerated under the root. Lookups must build the
    /// path in the same way, from the root and the name.
    /// </summary>
    private readonly Dictionary<string, (Guid Id, JObject Data)> _files = [];
    /// <summary>
    /// The ids of all versions together, for the files in the root. Within a version, CheckVersion
    /// compares with that version's ids alone.
    /// </summary>
    private readonly HashSet<Guid> _records = [];
    /// <summary>
    /// Filled by CheckRecord, like the items below, and read once all versions are done.
    /// </summary>
    private readonly HashSet<Guid> _challenges = [];
    private readonly HashSet<Guid> _items = [];

    /// <summary>False if a record has no id or cannot be read, because references to it would then be reported too.</summary>
    private bool _areIdsKnown = true;

    /// <param name="check">Has run, and so loaded the texts.</param>
    /// <param name="content">The content folder.</param>
    /// <param name="folder">The folder of the server's files in it.</param>
    public ServerFiles(ContentCheck check, string content, string folder)
    {
        (_content, _root, _catalogue) = (content, Path.Combine(content, folder), check.Catalogue);
        _texts = TextTable.FindIds(check);
        _parser.IncludeMapping(typeof(StructureResource).Assembly);
    }

    public void Check()
    {
        // Without the folder there is nothing to check, which is no error.
        if (!Directory.Exists(_root)) return;

        // The compound assignment always evaluates its right side, so reading goes on after a bad
        // file and each one gets its report. The ordinal order keeps the output the same on every
        // machine.
        foreach (var file in Directory.EnumerateFiles(_root, CaldorConstants.ResourceMask, SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            _areIdsKnown &= Guard(file, () => _files.Add(file, _reader.ReadFile(file)));
        foreach (var version in Directory.EnumerateDirectories(_root).Order(StringComparer.Ordinal)) CheckVersion(version);

        CheckChallenges("Schedule.yaml", "Tracks[*].Challenges[*]");
        CheckChallenges("House.yaml", "Challenges[*].Challenge");
        CheckFile<HouseFile>("House.yaml", (file, data) =>
        {
            // An author may be a record of any version.
            CheckIds(file, data.SelectTokens("$..Author"), _records);
            CheckUnique(file, data.SelectTokens("$..Picture"), "design with the picture");
        });
        CheckFile<ScheduleFile>("Schedule.yaml", CheckTracks);
        CheckFile<StoreProductsResponse>("Store.yaml", (file, data) => CheckUnique(file, data.SelectTokens("Products[*].ProductId"), "product"));
        CheckFile<ShopFile>("Shops.yaml", CheckShops);
    }

    /// <summary>
    /// The name of a record's folder is its type: a file directly in a folder ChallengeResource is
    /// parsed as a ChallengeResource.
    /// </summary>
    private static string TypeOf(string file) => Path.GetFileName(Path.GetDirectoryName(file)!);

    private void CheckVersion(string version)
    {
        // The separator at the end keeps a folder named 1 from also taking the files of a folder
        // named 10.
        var records = _files.Where(file => file.Key.StartsWith(version + Path.DirectorySeparatorChar, StringComparison.Ordinal)).ToList();
        // The first file that uses each id. A second file with the same id is reported and names
        // the first.
        var owners = new Dictionary<Guid, string>();
        foreach (var (file, (id, data)) in records)
        {
            if (id == Guid.Empty)
            {
                Report(file, data[CaldorConstants.IdFieldName], "The record needs an Id, which is a GUID of its own.");
                _areIdsKnown = false;
            }
            else if (!owners.TryAdd(id, file)) Report(file, data[CaldorConstants.IdFieldName], $"{Path.GetFileName(owners[id])} has the same Id.");
        }

        // All ids of the version are gathered before the second loop, since a record may refer to
        // one that comes later in the order.
        _records.UnionWith(owners.Keys);
        foreach (var (file, (id, data)) in records)
        {
            // Only the parsing is guarded, so a record that fails there still has its references
            // and texts checked.
            Guard(file, () => CheckRecord(file, id, data));
            CheckIds(file, data.Descendants(), owners.Keys);
            CheckTexts(file, data);
        }

        // Takes the whole version at once, because CheckAssets must see all uses of a field to
        // tell an unauthored one from a wrong address.
        CheckAssets(records.Select(static record => (record.Key, record.Value.Data)));
    }

    private void CheckRecord(string file, Guid id, JObject data)
    {
        // Parses the record as the server does, but rejects unknown keys.
        if (TypeOf(file) == nameof(ChallengeResource)) _challenges.Add(id);
        // The id is noted before parsing. A broken record thus counts as existing, and references
        // to it cause no further errors.
        if (TypeOf(file) == nameof(ItemResource)) _items.Add(id);
        var record = _parser.ParseResource(new CaldorResource { Id = id, Type = TypeOf(file), Data = data });
        if (record is not (ChallengeResource or StructureResource)) return;

        var errors = new List<ValidationResult>();
        // Without validateAllProperties only required fields would be tested, and ranges and other
        // attributes would be skipped.
        Validator.TryValidateObject(record, new ValidationContext(record), errors, validateAllProperties: true);
        foreach (var error in errors) Report(file, null, error.ErrorMessage!);
        if (record is not ChallengeResource) return;

        CheckPictures(file, data.SelectTokens("FallbackImages[*]"));
        // The highest MaximumRating in any file that was read, or the class's default if none sets
        // it. With 500 as the best, a reward that requires 600 is reported, as 500 stands for 5
        // stars.
        var best = _files.Values.Max(static read => (int?)read.Data[nameof(ChallengeSingleton.MaximumRating)]) ?? new ChallengeSingleton().MaximumRating;
        foreach (var rating in data.SelectTokens($"$..{nameof(ChallengeReward.RatingRequirement)}").Where(rating => (int)rating > best))
            Report(file, rating, $"No design is rated {rating}. The best rating is {best}, for {best / 100} stars.");
    }

    /// <summary>Every GUID must be the id of a record.</summary>
    private void CheckIds(string file, IEnumerable<JToken> values, ICollection<Guid> known)
    {
        if (!_areIdsKnown) return;
        // Values that are not GUIDs are passed over, which is why callers can hand in all the
        // values of a file.
        foreach (var value in values.OfType<JValue>())
            if (Guid.TryParse(value.Value as string, out var id) && !known.Contains(id)) Report(file, value, $"There is no record with the Id {id}.");
    }

    /// <summary>Every loca id must have a text.</summary>
    private void CheckTexts(string file, JObject data)
    {
        if (_texts is null) return;
        foreach (var value in data.Descendants().OfType<JValue>())
        {
            if (value.Value is not string text) continue;
            // Only a value directly under a property has a key. An element of an array gets an
            // empty one and is skipped.
            var key = (value.Parent as JProperty)?.Name ?? "";
            if (!key.EndsWith("LocaId", StringComparison.Ordinal)) continue;
            // A challenge's own LocaId stands for two texts: X needs X_Name and X_Desc. Elsewhere
            // the id itself is the text's key.
            string[] texts = TypeOf(file) == nameof(ChallengeResource) && key == nameof(ChallengeResource.LocaId) ? [text + "_Name", text + "_Desc"] : [text];
            foreach (var missing in texts.Where(wanted => !_texts.Contains(wanted))) Report(file, value, $"There is no text '{missing}'.");
        }
    }

    /// <summary>
    /// Records refer to game assets by address. A field for which no asset exists at all is only noted as not authored yet; once one of
    /// its assets exists, all must.
    /// </summary>
    private void CheckAssets(IEnumerable<(string File, JObject Data)> records)
    {
        // Kind is the record type and the field's path without indices, so that all elements of a
        // list count as one field: A[2].B.AssetId in a StructureResource becomes
        // StructureResource.A.B.
        var named =
            from record in records
            from key in record.Data.SelectTokens("$..AssetId")
            select (record.File, Kind: $"{TypeOf(record.File)}.{Regex.Replace(key.Path, @"\[\d+\]|\.AssetId$", "")}", Key: key);
        foreach (var kind in named.GroupBy(static asset => asset.Kind))
        {
            var missing = kind.Where(asset => _catalogue.Find((string?)asset.Key ?? "").Count == 0).ToList();
            // If all three uses of a field lack their asset, one line is printed and no error is
            // counted. If one of three does, that one is an error.
            if (missing.Count == kind.Count())
                Console.WriteLine($"Not authored yet: {string.Join(", ", missing.Select(static asset => asset.Key))} ({kind.Key})");
            else
                missing.ForEach(asset => Report(asset.File, asset.Key, $"There is no asset '{asset.Key}'."));
        }
    }

    /// <summary>Checks a file that refers to challenges by id, and may name pictures.</summary>
    private void CheckChallenges(string name, string path)
    {
        var file = Path.Combine(_root, name);
        // An absent file is allowed, and one that could not be read has been reported already.
        if (!_files.TryGetValue(file, out var read)) return;

        // An entry that is not a GUID makes the parse throw, which Guard reports; the rest of this
        // check is then skipped for the file.
        Guard(file, () =>
        {
            // Groups the entries by challenge. The test for duplicates counts different parents,
            // so a challenge that is repeated inside one track's list passes, while one that
            // stands in two tracks is reported.
            foreach (var entries in read.Data.SelectTokens(path).GroupBy(static id => Guid.Parse((string)id!)))
            {
                if (_areIdsKnown && !_challenges.Contains(entries.Key)) Report(file, entries.First(), $"There is no challenge {entries.Key}.");

                // Saved designs are stored per challenge, so two open runs would share one.
                if (entries.DistinctBy(static id => id.Parent).Count() > 1) Report(file, entries.Last(), $"The challenge {entries.Key} is listed twice.");
            }

            CheckPictures(file, read.Data.SelectTokens("$..Picture"));
        });
    }

    /// <summary>Reads a file as the server does when it starts, and then checks what it accepts.</summary>
    private void CheckFile<T>(string name, Action<string, JObject> check)
    {
        var file = Path.Combine(_root, name);
        // The typed result is dropped, as only its success counts. The check then works on the raw
        // data, which knows the lines, and can rely on a shape that the server accepts.
        if (_files.TryGetValue(file, out var read) && Guard(file, () => ContentFile.Read<T>(file))) check(file, read.Data);
    }

    private void CheckTracks(string file, JObject data)
    {
        CheckUnique(file, data.SelectTokens("Tracks[*].Name"), "track");
        foreach (var track in data.SelectTokens("Tracks[*]"))
        {
            var period = track[nameof(Track.PeriodInMinutes)];
            // A missing period is null and fails this test just as 0 does. Allowed are 1 to 1440.
            if ((int?)period is not > 0) Report(file, track, "The track needs a PeriodInMinutes of at least 1.");
            else if ((int)period > LongestPeriod) Report(file, period, $"A period has {LongestPeriod} minutes at most: the menu's countdowns show no days.");
            if (track[nameof(Track.Challenges)] is not JArray { Count: > 0 }) Report(file, track, "The track needs Challenges.");
        }
    }

    private void CheckShops(string file, JObject data)
    {
        CheckIds(file, data.Descendants(), _records);
        // Offer ids have to be unique only within their section.
        foreach (var section in data.SelectTokens("Shops[*].Sections[*]")) CheckUnique(file, section.SelectTokens("Offers[*].OfferId"), "offer");
        // Without a readable Store.yaml the set is empty, and every offer that names a product is
        // reported.
        var products = _files.GetValueOrDefault(Path.Combine(_root, "Store.yaml")).Data?.SelectTokens("Products[*].ProductId").Values<string>().ToHashSet() ?? [];
        foreach (var offer in data.SelectTokens("$..Offers[*]"))
        {
            var product = offer[nameof(AuthoredOffer.Product)];
            // True when both are missing and also when both are present, so exactly one passes.
            if (product is null == offer[nameof(AuthoredOffer.Price)] is null) Report(file, offer, "The offer needs either a Price or a Product.");
            else if (product is not null && !products.Contains((string?)product)) Report(file, product, $"There is no product '{product}' in Store.yaml.");
            // The first good must be an item record. While some ids are unknown, only the form of
            // the GUID is tested.
            if (!Guid.TryParse((string?)offer.SelectToken("Goods[0].ResourceRef"), out var first) || (_areIdsKnown && !_items.Contains(first)))
                Report(file, offer, "The first of the offer's Goods must be coins, gems or tickets.");
        }
    }

    private void CheckUnique(string file, IEnumerable<JToken> names, string kind)
    {
        // Gives one report for each repeated name, at its last use, even if it occurs three times.
        foreach (var group in names.GroupBy(static name => name.ToString()).Where(static group => group.Count() > 1))
            Report(file, group.Last(), $"There is another {kind} {group.Key}.");
    }

    private void CheckPictures(string file, IEnumerable<JToken> names)
    {
        // A missing name becomes empty, and the path is then that of the folder, which does not
        // count as a file and is reported.
        foreach (var name in names.Where(name => !File.Exists(Path.Combine(_root, "pictures", (string?)name ?? ""))))
            Report(file, name, $"There is no picture '{name}'. HousePlayer makes those of the house players' designs.");
    }

    /// <summary>False after it has reported an exception.</summary>
    private bool Guard(string file, Action read)
    {
        try
        {
            read();
            return true;
        }
        catch (Exception exception) when (exception is InvalidDataException or ArgumentException or FormatException or OverflowException or IOException
                                              or JsonException or NimbralException)
        {
            // The reader wraps the parser's exception, which has the line.
            var cause = exception.InnerException ?? exception;
            // The position comes from the parser's exception where it has one; other failures
            // point to the start of the file.
            var (line, column) = cause switch
            {
                YamlException yaml => ((int)yaml.Start.Line, (int)yaml.Start.Column),
                JsonSerializationException json => (json.LineNumber, json.LinePosition),
                JsonReaderException json => (json.LineNumber, json.LinePosition),
                _ => (1, 1),
            };
            Report(file, cause is YamlException error ? ContentParser.Describe(error) : cause.Message, line, column);
            return false;
        }
    }

    private void Report(string file, JToken? at, string message)
    {
        // A token may be null or carry no position, and then the report points to the first line.
        var place = at as IJsonLineInfo;
        Report(file, message, place?.LineNumber ?? 1, place?.LinePosition ?? 1);
    }

    /// <summary>
    /// Line and column are raised to at least 1, since a token without a position gives 0. The path
    /// is relative to the content folder, with forward slashes on every platform.
    /// </summary>
    private void Report(string file, string message, int line, int column) =>
        _catalogue.Problems.Report(new ContentLocation(Path.GetRelativePath(_content, file).Replace('\\', '/'), Math.Max(1, line), Math.Max(1, column)), message);
}
