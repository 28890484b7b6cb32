/*
 * Checks that several hosts can share one DecodedFiles without sharing engine objects. Load opens
 * a fresh host on the same folder each time, with a new list of problems but the same decoded
 * files, and returns what that host saw. Comparing the runs shows what is reused, what is made
 * anew and what a changed file brings.
 */
using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Engine.Graphics;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Content;

public sealed class DecodedFilesTests
{
    [Fact]
    public void A_later_host_gets_its_own_objects_the_errors_again_and_changed_files_anew()
    {
        using var folder = new ContentFolder(("First.scene", "objects: []"), ("Night.asset", "type: Theme\n_size: 3\n_size: 4"));
        var model = Directory.EnumerateFiles(Path.Combine(DataFolders.FindContent(), "Models"), "*.glb", SearchOption.AllDirectories).First();
        File.Copy(model, Path.Combine(folder.Path, "House.glb"));
        var decoded = new DecodedFiles();

        var (size, errors, mesh) = Load();
        Assert.Equal((3f, 1), (size, errors));
        // Load destroys the mesh on purpose, so a second host that was handed the same object
        // would get a dead one.
        Assert.True(mesh.IsDestroyed);

        var (sameSize, sameErrors, sameMesh) = Load();
        // The repeated _size causes one error, and the first value, 3, counts. The second host has
        // an empty list, so its error must have been reported again.
        Assert.Equal((3f, 1), (sameSize, sameErrors));
        Assert.NotSame(mesh, sameMesh);
        // A new mesh over the same positions: the data is shared, the object is not.
        Assert.Same(mesh.Positions, sameMesh.Positions);

        folder.Write("Night.asset", "type: Theme\n_size: 50");
        Assert.Equal((50f, 0), (Load().Size, Load().Errors));

        (float Size, int Errors, Mesh Mesh) Load()
        {
            var problems = new ContentProblems();
            using var host = new TestHost(change: s => s with { Scenes = null, Catalogue = ContentCatalogue.Read(folder.Path, problems, decoded) });
            var mesh = host.Load<Mesh>("House")!;
            EngineObject.DestroyNow(mesh);
            // The order matters: Night must be loaded before the problems are counted, since
            // loading it adds its error.
            return (host.Load<Theme>("Night")!.Size, problems.All.Count, mesh);
        }
    }
}
