/*
 * Creates the scene hierarchy for built objects and puts each new object under the parent for its
 * kind. Nature props, road segments and structures are instantiated on every call, while junctions
 * are taken from a pool and go back to it through FreeNodeInstance. The constructor builds the
 * parents first, because the pool is given the junction parent's transform. Each instance of this
 * class adds its own hierarchy to the scene.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Vantor.Global.ViewReference;

/// <inheritdoc/>
public sealed class SceneEntityInstancer : ISceneEntityInstancer
{
    private const int PooledJunctions = 32;

    private readonly SceneObject _roadSplineMeshParentTransform;
    private readonly SceneObject _structureParentTransform;
    private readonly SceneObject _naturePropParentTransform;
    private readonly ComponentPool<NodeInstance> _nodeObjectPool;

    /// <summary>Creates the parents in the active scene, all at the origin.</summary>
    public SceneEntityInstancer(RoadsGlobalConfig roadsGlobalConfig)
    {
        // Not kept in a field, since later calls need only the parents below it.
        var entities = new SceneObject("SceneEntities");
        _roadSplineMeshParentTransform = new SceneObject("RoadSplineMeshes");
        var roadNodes = new SceneObject("RoadNodes");
        _structureParentTransform = new SceneObject("Structures");
        _naturePropParentTransform = new SceneObject("NatureProps");
        roadNodes.SetParent(entities);
        _roadSplineMeshParentTransform.SetParent(entities);
        _structureParentTransform.SetParent(entities);
        _naturePropParentTransform.SetParent(entities);

        var template = roadsGlobalConfig.VisualNodeTemplate ?? throw new InvalidOperationException("The road configuration has no junction template.");
        _nodeObjectPool = new ComponentPool<NodeInstance>(template, roadNodes.Transform);
        // Fills the pool during construction, so junctions are ready before the first
        // GetNodeInstance call.
        _nodeObjectPool.Populate(PooledJunctions);
    }

    /// <summary>
    /// Turns a null from the pool into an exception, so callers need no null check.
    /// </summary>
    public NodeInstance GetNodeInstance() => _nodeObjectPool.Get() ?? throw new InvalidOperationException("The junction pool is empty.");

    public void FreeNodeInstance(NodeInstance node) => _nodeObjectPool.Free(node);

    /// <summary>
    /// The parent stays at the origin, so it adds no offset to the given position.
    /// </summary>
    public SceneObject InstantiateNatureProp(SceneObject template, Vector3 position, Quaternion rotation) =>
        Templates.Instantiate(template, position, rotation, _naturePropParentTransform);

    public SceneObject InstantiateRoadSegment(SceneObject template, Vector3 position, Quaternion rotation) =>
        Templates.Instantiate(template, position, rotation, _roadSplineMeshParentTransform);

    public SceneObject InstantiateStructure(SceneObject template, Vector3 position, Quaternion rotation) =>
        Templates.Instantiate(template, position, rotation, _structureParentTransform);
}
