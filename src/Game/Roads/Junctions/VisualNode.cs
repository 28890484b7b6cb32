using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>The mesh and material that all junctions of one kind and one combination of road types share.</summary>
public sealed partial class VisualNode : IDisposable
{
    private readonly DirectionAngle[] _referenceAngles = new DirectionAngle[MaxArms];
    private bool _disposeMeshes;
    private bool _isDisposed;

    public VisualNode(NodeType type, IReadOnlyList<RoadConfig?> roadTypes, int segmentCount)
    {
        Type = type;
        Key = new NodeKey(type, roadTypes);

        // A road type without configuration has been logged already and leaves nothing to draw.
        if (type == NodeType.Invalid || roadTypes.Count == 0 || roadTypes.Contains(null)) return;

        RoadConfig[] roads = [.. roadTypes.OfType<RoadConfig>()];
        RoadTypes = roads;
        if (type == NodeType.End)
        {
            (_disposeMeshes, Mesh, Material) = BuildNodeMesh.GetCap(roads[0], segmentCount, UpdateFromLoadedTemplate);
            SetsRotation = !_disposeMeshes;
            _referenceAngles[0] = new DirectionAngle(MathF.PI, 0f);
            return;
        }

        GenerateJunction(roads, segmentCount);
        Material = NodeMaterial.Create(roads);
        _disposeMeshes = true;
    }

    /// <summary>The shape of a node; each letter depicts the layout of the arms.</summary>
    public enum NodeType
    {
        End = 0,
        I = 1,
        L = 2,
        X = 3,
        T = 4,
        Y = 5,
        Invalid = 6,
    }

    public NodeType Type { get; }

    public Mesh? Mesh { get; private set; }

    public Material? Material { get; private set; }

    /// <summary>The four arms as they lie in the mesh; zero for those that are absent.</summary>
    public IReadOnlyList<DirectionAngle> ReferenceAngles => _referenceAngles;

    internal NodeKey Key { get; }

    /// <summary>One for each arm; empty when there is no mesh.</summary>
    internal IReadOnlyList<RoadConfig> RoadTypes { get; } = [];

    /// <summary>True for an authored end piece, whose object is turned to face its road.</summary>
    internal bool SetsRotation { get; private set; }

    /// <summary>Replaces the generated road end by the authored one, on every instance.</summary>
    public void UpdateFromLoadedTemplate(SceneObject? template)
    {
        if (_isDisposed || EngineObject.IsMissing(template) || template.GetComponent<MeshRenderer>() is not { Mesh: { } mesh } renderer) return;

        DestroyOwnMeshes();
        SetsRotation = true;
        Mesh = mesh;
        Material = renderer.Material;
        foreach (var instance in NodeInstanceRegistry.Instance.GetInstances(this)) instance.UpdateInstance(true);
    }

    public void Dispose()
    {
        _isDisposed = true;
        DestroyOwnMeshes();
    }

    private void GenerateJunction(RoadConfig[] roads, int segments)
    {
        var arms = _referenceAngles;
        switch (Type)
        {
            case NodeType.I:
                (Mesh, arms[0], arms[1]) = BuildNodeMesh.GenerateI(roads[0], roads[1], segments);
                break;
            case NodeType.L:
                (Mesh, arms[0], arms[1]) = BuildNodeMesh.GenerateL(roads[0], roads[1], segments);
                break;
            case NodeType.T:
                (Mesh, arms[0], arms[1], arms[2]) = BuildNodeMesh.GenerateT(roads[0], roads[1], segments);
                break;
            case NodeType.Y:
                (Mesh, arms[0], arms[1], arms[2]) = BuildNodeMesh.GenerateY(roads[0], roads[1], roads[2], segments);
                break;
            case NodeType.X:
                (Mesh, arms[0], arms[1], arms[2], arms[3]) = BuildNodeMesh.GenerateX(roads[0], roads[1], roads[2], roads[3], segments);
                break;
        }
    }

    private void DestroyOwnMeshes()
    {
        if (!_disposeMeshes) return;
        _disposeMeshes = false;
        EngineObject.Destroy(Mesh);
        EngineObject.Destroy(Material);
    }
}
