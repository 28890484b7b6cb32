using System.ComponentModel.DataAnnotations;
using System.Text.RegularExpressions;
using Korvex.Engine.Content;
using Newtonsoft.Json.Linq;
using Nimbral.Common.Caldor;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.ContentCheck;

/// <summary>Checks the files that the local services read: the balancing records, the schedule and the house players' designs.</summary>
internal sealed class ServerFiles(ContentCatalogue catalogue, ContentProblems problems, string content, string folder)
{
    private readonly string _root = Path.Combine(content, folder);
    private readonly CaldorResourceReader _reader = new();
    private readonly HashSet<Guid> _challenges = [];

    public void Check()
    {
        if (!Directory.Exists(_root)) return;

        foreach (var file in FilesIn(_root)) Guard(file, () => _reader.ReadFile(file));
        foreach (var version in Directory.EnumerateDirectories(_root).Order(StringComparer.Ordinal).Where(static version => FilesIn(version).Any()))
            Guard(version, () => CheckVersion(version));

        CheckChallenges("Schedule.yaml", "Tracks[*].Challenges[*]");
        CheckChallenges("House.yaml", "Challenges[*].Challenge");
    }

    private static IEnumerable<string> FilesIn(string folder) =>
        Directory.EnumerateFiles(folder, CaldorConstants.ResourceMask, SearchOption.AllDirectories).Order(StringComparer.Ordinal);

    private void CheckVersion(string version)
    {
        // Parses the records as the server does, but rejects unknown keys.
        var resources = new CaldorResourceConverter(refuseUnknownKeys: true, typeof(StructureResource).Assembly).GetResource(version);
        var records = _reader.ReadYamlFiles(version);
        foreach (var challenge in resources.OfType<ChallengeResource>())
        {
            var file = FileOf(records.Keys.Single(record => record.Id == challenge.Id.Guid));
            var errors = new List<ValidationResult>();
            Validator.TryValidateObject(challenge, new ValidationContext(challenge), errors, validateAllProperties: true);
            foreach (var error in errors) Report(file, error.ErrorMessage!);
            CheckPictures(file, challenge.FallbackImages ?? []);
            _challenges.Add(challenge.Id.Guid);
        }

        // Records refer to game assets by address. A field for which no asset exists at all is only noted as not authored yet;
        // once one of its assets exists, all must.
        var named =
            from record in records
            from key in record.Value.SelectTokens("$..AssetId")
            select (File: FileOf(record.Key), Kind: $"{record.Key.Type}.{Regex.Replace(key.Path, @"\[\d+\]|\.AssetId$", "")}", Key: (string)key!);
        foreach (var kind in named.GroupBy(static asset => asset.Kind))
        {
            var missing = kind.Where(asset => catalogue.Find(asset.Key).Count == 0).ToList();
            if (missing.Count == kind.Count())
                Console.WriteLine($"Not authored yet: {string.Join(", ", missing.Select(static asset => asset.Key))} ({kind.Key})");
            else
                missing.ForEach(asset => Report(asset.File, $"There is no asset '{asset.Key}'."));
        }

        string FileOf(ResourceDescriptor record) => Path.Combine(version, record.Type, record.Name + CaldorConstants.ResourceExt);
    }

    /// <summary>Checks a file that refers to challenges by id, and may name pictures.</summary>
    private void CheckChallenges(string name, string path)
    {
        var file = Path.Combine(_root, name);
        if (!File.Exists(file)) return;

        Guard(file, () =>
        {
            var data = _reader.ReadFile(file).Data;
            foreach (var entries in data.SelectTokens(path).GroupBy(static id => Guid.Parse((string)id!)))
            {
                if (!_challenges.Contains(entries.Key)) Report(file, $"There is no challenge {entries.Key}.");

                // Saved designs are stored per challenge, so two open runs would share one.
                if (entries.DistinctBy(static id => id.Parent).Count() > 1) Report(file, $"The challenge {entries.Key} is listed twice.");
            }

            CheckPictures(file, data.SelectTokens("$..Picture").Values<string>());
        });
    }

    private void CheckPictures(string file, IEnumerable<string?> names)
    {
        foreach (var name in names.Where(name => !File.Exists(Path.Combine(_root, "pictures", name!))))
            Report(file, $"There is no picture '{name}'. HousePlayer makes those of the house players' designs.");
    }

    private void Guard(string path, Action read)
    {
        try
        {
            read();
        }
        catch (Exception exception) when (exception is InvalidDataException or ArgumentException or FormatException or IOException or NimbralException)
        {
            Report(path, exception.Message);
        }
    }

    private void Report(string path, string message) =>
        problems.Report(new ContentLocation(Path.GetRelativePath(content, path).Replace('\\', '/')), message);
}
