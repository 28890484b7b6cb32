using Korvex.ContentChecks;
using Korvex.Engine.Content;
using Korvex.Engine.Testing;

// usage: ContentCheck [FOLDER]
// Prints every error in the authored content with its location. Exits with 1 if there is any.
var folder = Path.GetFullPath(args is [var given] ? given : "content");
var problems = new ContentProblems(Console.WriteLine);

// Components may access the engine when they are constructed, so an empty host has to be running.
using (new TestHost())
{
    var catalogue = ContentCatalogue.Read(folder, problems);
    var check = new ContentCheck(catalogue);
    check.Run();
    foreach (var foreign in catalogue.Project.ForeignFolders) new ServerFiles(check, folder, foreign).Check();
    ValueRanges.Check(catalogue, folder);
    Console.WriteLine($"{catalogue.Entries.Count} content files, {problems.All.Count} errors");
}

return problems.All.Count == 0 ? 0 : 1;
