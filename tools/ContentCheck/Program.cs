using System.Text.RegularExpressions;
using Korvex.Engine.Content;
using Korvex.Engine.Testing;
using Nimbral.Common.Caldor;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

// usage: ContentCheck [FOLDER]
// Prints every error in the authored content with its location. Exits with 1 if there is any.
var folder = Path.GetFullPath(args is [var given] ? given : "content");
var problems = new ContentProblems(Console.WriteLine);

// Components may access the engine when they are constructed, so an empty host has to be running.
using (new TestHost())
{
    var catalogue = ContentCatalogue.Read(folder, problems);
    new ContentCheck(catalogue).Run();
    foreach (var foreign in catalogue.Project.ForeignFolders) CheckServerFiles(catalogue, foreign);
    Console.WriteLine($"{catalogue.Entries.Count} content files, {problems.All.Count} errors");
}

return problems.All.Count == 0 ? 0 : 1;

void CheckServerFiles(ContentCatalogue catalogue, string name)
{
    var root = Path.Combine(folder, name);
    if (!Directory.Exists(root)) return;
    var reader = new CaldorResourceReader();
    foreach (var file in Directory.EnumerateFiles(root, CaldorConstants.ResourceMask, SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        Guard(file, () => reader.ReadFile(file));

    // Parse each version as the server does, which rejects unknown keys.
    var converter = new CaldorResourceConverter(refuseUnknownKeys: true, typeof(StructureResource).Assembly);
    foreach (var version in Directory.EnumerateDirectories(root).Order(StringComparer.Ordinal))
        if (Directory.EnumerateFiles(version, CaldorConstants.ResourceMask, SearchOption.AllDirectories).Any())
            Guard(version, () =>
            {
                converter.GetResource(version);
                CheckNamedAssets(catalogue, version, reader);
            });
}

// Records refer to game assets by address. A field for which no asset exists at all is only noted as not authored yet; once one of
// its assets exists, all must.
void CheckNamedAssets(ContentCatalogue catalogue, string version, CaldorResourceReader reader)
{
    var named =
        from record in reader.ReadYamlFiles(version)
        from key in record.Value.SelectTokens("$..AssetId")
        select (
            File: Path.Combine(version, record.Key.Type, record.Key.Name + CaldorConstants.ResourceExt),
            Kind: $"{record.Key.Type}.{Regex.Replace(key.Path, @"\[\d+\]|\.AssetId$", "")}",
            Key: (string)key!);
    foreach (var kind in named.GroupBy(static asset => asset.Kind))
    {
        var missing = kind.Where(asset => catalogue.Find(asset.Key).Count == 0).ToList();
        if (missing.Count == kind.Count())
            Console.WriteLine($"Not authored yet: {string.Join(", ", missing.Select(static asset => asset.Key))} ({kind.Key})");
        else
            missing.ForEach(asset => Report(asset.File, $"There is no asset '{asset.Key}'."));
    }
}

void Guard(string path, Action read)
{
    try
    {
        read();
    }
    catch (Exception exception) when (exception is InvalidDataException or ArgumentException or IOException or NimbralException)
    {
        Report(path, exception.Message);
    }
}

void Report(string path, string message) => problems.Report(new ContentLocation(Path.GetRelativePath(folder, path).Replace('\\', '/')), message);
