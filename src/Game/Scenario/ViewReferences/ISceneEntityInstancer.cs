using Korvex.Utilities.Scenario.Roads;

namespace Korvex.Vantor.Global.ViewReference;

/// <summary>Instantiates built objects in the scene, under one parent per kind.</summary>
public interface ISceneEntityInstancer
{
    /// <summary>A junction object from the pool.</summary>
    NodeInstance GetNodeInstance();

    void FreeNodeInstance(NodeInstance node);

    SceneObject InstantiateNatureProp(SceneObject template, Vector3 position, Quaternion rotation);

    SceneObject InstantiateRoadSegment(SceneObject template, Vector3 position, Quaternion rotation);

    SceneObject InstantiateStructure(SceneObject template, Vector3 position, Quaternion rotation);
}
