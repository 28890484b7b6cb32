using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Loads the mesh of an end piece from a file that names a road type, so that it always fits that road's cross-section.</summary>
internal sealed class RoadEndLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".roadend"];

    public bool IsYaml => true;

    public EngineObject? Load(AssetFile file)
    {
        if (file.Parse() is not { } root) return null;
        var end = new RoadEnd();
        file.Fill(end, root, "address", "labels");
        if (end.Road?.Texture is null || end.Segments < 1)
        {
            file.Report("it needs a Road that has a texture, and at least one segment");
            return null;
        }

        var mesh = BuildNodeMesh.GenerateCap(end.Road, end.Segments);
        mesh.Name = file.Name;
        return mesh;
    }

    private sealed class RoadEnd
    {
        public RoadConfig? Road;

        /// <summary>In a quarter circle.</summary>
        public int Segments = 12;
    }
}
