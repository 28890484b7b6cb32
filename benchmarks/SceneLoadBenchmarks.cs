/*
 * Measures how scene loading grows with the number of objects. Write generates a project in a
 * temporary folder, with an empty scene and a Town scene of streets with 50 houses each, and
 * starts a host on it. Load then loads Town by name, runs a frame and returns the number of root
 * objects.
 */
using System.Text;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Testing;

namespace Korvex.Benchmarks;

/// <summary>Loads scenes whose objects reference their neighbours. The cost must be linear in the number of objects.</summary>
public class SceneLoadBenchmarks
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("scenes-");
    private TestHost _host = null!;

    [Params(1250, 5000, 20000)]
    public int Objects { get; set; }

    [GlobalSetup]
    public void Write()
    {
        File.WriteAllText(Path.Combine(_folder.FullName, "project.yaml"), "scenes: [Empty]");
        File.WriteAllText(Path.Combine(_folder.FullName, "Empty.scene"), "objects: []");
        var text = new StringBuilder("objects:\n");
        for (var i = 0; i < Objects; i++)
        {
            // Each 50th house opens a new street, so 1250 objects give 25 streets.
            if (i % 50 == 0) text.Append($"- name: Street {i}\n  children:\n");
            text.Append($"  - name: House {i}\n    position: [{i}, 0, 0]\n    components:\n");
            // Integer division finds the first house of the street: House 73 refers to House 50,
            // and House 50 to itself.
            text.Append($"    - {{ type: Neighbour, _next: {{ at: ../House {i / 50 * 50} }}, _floors: {i % 5} }}\n");
        }

        File.WriteAllText(Path.Combine(_folder.FullName, "Town.scene"), text.ToString());
        // The scene files must be written before this, because the catalogue is read from the
        // folder.
        _host = new TestHost(change: s => s with { Scenes = null, Catalogue = ContentCatalogue.Read(_folder.FullName) });
    }

    [GlobalCleanup]
    public void Delete()
    {
        _host.Dispose();
        _folder.Delete(true);
    }

    [Benchmark]
    public int Load()
    {
        var load = Scenes.Load("Town", SceneMode.Single)!;
        // The scene is read from the load only after this frame.
        _host.Run();
        return load.Scene!.Roots.Count;
    }

    /// <summary>
    /// The scene text names this type, and its keys _next and _floors match the fields.
    /// </summary>
    private sealed class Neighbour : Component
    {
        [Authored] private Neighbour? _next;
        [Authored] private int _floors;

        /// <summary>
        /// A missing neighbour makes the right side null, and the comparison is then false.
        /// </summary>
        public bool IsHigher => _floors > _next?._floors;
    }
}
