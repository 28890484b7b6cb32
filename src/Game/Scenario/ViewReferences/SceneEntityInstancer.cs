using System.Numerics;
using Korvex.Engine;

namespace Korvex.Vantor.Global.ViewReference;

/// <inheritdoc/>
public sealed class SceneEntityInstancer : ISceneEntityInstancer
{
    private readonly SceneObject _roadSplineMeshParentTransform;
    private readonly SceneObject _structureParentTransform;
    private readonly SceneObject _naturePropParentTransform;

    /// <summary>Makes the parents in the active scene, all at the origin.</summary>
    public SceneEntityInstancer()
    {
        var entities = new SceneObject("SceneEntities");
        _roadSplineMeshParentTransform = new SceneObject("RoadSplineMeshes");
        var roadNodes = new SceneObject("RoadNodes");
        _structureParentTransform = new SceneObject("Structures");
        _naturePropParentTransform = new SceneObject("NatureProps");
        roadNodes.SetParent(entities);
        _roadSplineMeshParentTransform.SetParent(entities);
        _structureParentTransform.SetParent(entities);
        _naturePropParentTransform.SetParent(entities);
    }

    public SceneObject InstantiateNatureProp(SceneObject template, Vector3 position, Quaternion rotation) =>
        Templates.Instantiate(template, position, rotation, _naturePropParentTransform);

    public SceneObject InstantiateRoadSegment(SceneObject template, Vector3 position, Quaternion rotation) =>
        Templates.Instantiate(template, position, rotation, _roadSplineMeshParentTransform);

    public SceneObject InstantiateStructure(SceneObject template, Vector3 position, Quaternion rotation) =>
        Templates.Instantiate(template, position, rotation, _structureParentTransform);
}
