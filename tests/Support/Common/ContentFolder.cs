/*
 * Sets up a content directory on disk that a host can start from. The constructor writes the
 * project text and the given files, and Open reads the directory as it is then, so files must be
 * written before that call.
 */
using Korvex.Engine.Content;
using Korvex.Engine.Testing;

namespace Korvex.Testing;

/// <summary>A temporary content folder that a test fills; deleted on disposal.</summary>
public sealed class ContentFolder : IDisposable
{
    public const string Project = """
        scenes: [First, Second]
        layers: { Props: 12 }
        tags: [Door]
        """;

    public ContentFolder(params ReadOnlySpan<(string Path, string Text)> files)
    {
        // Written first, so a given file that is also named project.yaml replaces it.
        Write("project.yaml", Project);
        foreach (var (path, text) in files) Write(path, text);
    }

    public string Path { get; } = Directory.CreateTempSubdirectory("content-").FullName;

    public ContentProblems Problems { get; } = new();

    public IEnumerable<string> Messages => Problems.All.Select(static p => p.ToString());

    public void Write(string path, string text)
    {
        // The full name is needed because the Path property hides the System.IO class here.
        var full = global::System.IO.Path.Combine(Path, path);
        // WriteAllText creates no directories, so nested paths need this.
        Directory.CreateDirectory(global::System.IO.Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }

    /// <summary>A host that has loaded the first scene of this folder.</summary>
    public TestHost Open() => new(change: s => s with { Scenes = null, Catalogue = ContentCatalogue.Read(Path, Problems) });

    public void Dispose() => Directory.Delete(Path, true);
}
