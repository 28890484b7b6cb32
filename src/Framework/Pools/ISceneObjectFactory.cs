using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Core.Instantiation;

/// <summary>Instantiates and frees scene objects. Not used by the game.</summary>
public interface ISceneObjectFactory : IDisposable
{
    SceneObject Instantiate(SceneObject template, Transform? parent = null);

    SceneObject InstantiateInactive(SceneObject template, Transform? parent = null);

    /// <summary>Instantiates at a world position.</summary>
    SceneObject Instantiate(SceneObject template, Vector3 position, Quaternion rotation, Transform? parent = null);

    /// <inheritdoc cref="Instantiate(SceneObject, Vector3, Quaternion, Transform)"/>
    SceneObject InstantiateInactive(SceneObject template, Vector3 position, Quaternion rotation, Transform? parent = null);

    void Destroy(SceneObject instance);
}
