/*
 * Reads one folder's settings file into defaults and a table of per-file nodes, then writes them
 * onto asset entries. Read comes first, Apply runs for the folder's entries, and ReportUnused
 * comes last, because it reports the listed files that no Apply call has matched.
 */
using Korvex.Engine.Assets;

namespace Korvex.Engine.Content;

/// <summary>A folder's `assets.yaml`: addresses, labels and import settings for files that cannot contain them, such as images.</summary>
internal sealed class FolderSettings
{
    private readonly Dictionary<string, ContentNode> _files = [];
    private readonly HashSet<string> _used = [];
    private readonly ContentProblems _problems;
    private string _prefix = "";
    private IReadOnlyList<string> _labels = [];

    private FolderSettings(ContentProblems problems) => _problems = problems;

    public static FolderSettings Read(ContentCatalogue catalogue, string path)
    {
        var problems = catalogue.Problems;
        var settings = new FolderSettings(problems);
        // A missing or unreadable settings file gives an empty prefix and no labels, so Apply
        // still sets plain addresses.
        if (!File.Exists(Path.Combine(catalogue.Folder, path)) || catalogue.Parse(path) is not { } root) return settings;
        foreach (var (key, value) in root.Entries)
        {
            switch (key.Text)
            {
                case "prefix": settings._prefix = value.Text; break;
                case "labels": settings._labels = [.. value.Items.Select(static i => i.Text)]; break;
                case "files":
                    foreach (var (file, about) in value.Entries) settings._files[file.Text] = about;
                    break;
                default: problems.Report(key.Place, $"unknown folder setting '{key.Text}'"); break;
            }
        }

        return settings;
    }

    public void Apply(AssetEntry entry)
    {
        var file = Path.GetFileName(entry.Path);
        // Folder defaults come first and the file's own node then changes them. With the prefix
        // 'ui/', a file whose default address is 'logo' gets 'ui/logo', but an 'address' of 'main'
        // gives just 'main', without the prefix. Labels are added to the folder's labels instead
        // of replacing them.
        entry.Address = _prefix + (AssetLoaders.For(entry.Extension)?.AddressOf(file) ?? entry.Name);
        entry.Labels = _labels;
        entry.Settings = null;
        if (!_files.TryGetValue(file, out var about)) return;
        _used.Add(file);
        entry.Settings = about;
        if (about["address"] is { } address) entry.Address = address.Text;
        if (about["labels"] is { } labels) entry.Labels = [.. _labels, .. labels.Items.Select(static i => i.Text)];
    }

    public void ReportUnused()
    {
        foreach (var (file, about) in _files)
            if (!_used.Contains(file)) _problems.Report(about.Place, $"there is no file '{file}' here");
    }
}
