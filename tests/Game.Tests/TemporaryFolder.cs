namespace Korvex.Vantor.Tests;

/// <summary>A temporary folder that is deleted after the test.</summary>
public sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("vantor-test-").FullName;

    /// <summary>A host whose game writes here.</summary>
    public TestHost Host() => new(change: services => services with { Folders = services.Folders with { Persistent = Path } });

    public string File(string name) => global::System.IO.Path.Combine(Path, name);

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
