using System.Numerics;
using Korvex.Engine;

namespace Korvex.Vantor.Global.ViewReference;

/// <summary>Places what is built into the scene, each kind below a parent of its own.</summary>
public interface ISceneEntityInstancer
{
    SceneObject InstantiateNatureProp(SceneObject template, Vector3 position, Quaternion rotation);

    SceneObject InstantiateRoadSegment(SceneObject template, Vector3 position, Quaternion rotation);

    SceneObject InstantiateStructure(SceneObject template, Vector3 position, Quaternion rotation);
}
