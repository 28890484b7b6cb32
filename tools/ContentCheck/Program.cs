using Korvex.Engine.Content;
using Korvex.Engine.Testing;
using Nimbral.Common.Caldor;
using Nimbral.Common.Exceptions;
using Vantor.Common.Balancing.Model.Structure;

// usage: ContentCheck FOLDER
// Prints every fault of the authored content with its place. The exit code is 1 when there is one.
var folder = Path.GetFullPath(args is [var given] ? given : "content");
var problems = new ContentProblems(Console.WriteLine);

// Components may ask for the engine while they are made, so one runs, with nothing in it.
using (new TestHost())
{
    var catalogue = ContentCatalogue.Read(folder, problems);
    new ContentCheck(catalogue).Run();
    foreach (var foreign in catalogue.Project.ForeignFolders) CheckServerFiles(foreign);
    Console.WriteLine($"{catalogue.Entries.Count} content files, {problems.All.Count} faults");
}

return problems.All.Count == 0 ? 0 : 1;

void CheckServerFiles(string name)
{
    var root = Path.Combine(folder, name);
    if (!Directory.Exists(root)) return;
    var reader = new CaldorResourceReader();
    foreach (var file in Directory.EnumerateFiles(root, CaldorConstants.ResourceMask, SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        Guard(file, () => reader.ReadFile(file));

    // Each version as the server reads it; it refuses a key that no record has.
    var converter = new CaldorResourceConverter(refuseUnknownKeys: true, typeof(StructureResource).Assembly);
    foreach (var version in Directory.EnumerateDirectories(root).Order(StringComparer.Ordinal))
        if (Directory.EnumerateFiles(version, CaldorConstants.ResourceMask, SearchOption.AllDirectories).Any())
            Guard(version, () => converter.GetResource(version));
}

void Guard(string path, Action read)
{
    try
    {
        read();
    }
    catch (Exception exception) when (exception is InvalidDataException or ArgumentException or IOException or NimbralException)
    {
        problems.Report(new ContentPlace(Path.GetRelativePath(folder, path).Replace('\\', '/')), exception.Message);
    }
}
