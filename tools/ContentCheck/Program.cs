using Korvex.Engine.Content;
using Korvex.Engine.Testing;
using Nimbral.Common.Caldor;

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
    foreach (var file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
    {
        try
        {
            reader.ReadFile(file);
        }
        catch (InvalidDataException exception)
        {
            problems.Report(new ContentPlace(Path.GetRelativePath(folder, file).Replace('\\', '/')), exception.Message);
        }
    }
}
