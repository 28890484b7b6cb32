using Korvex.Engine;

namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <summary>One pool for each template. Not used by the game.</summary>
public interface ISceneObjectPoolManager : ISceneObjectFactory, IComponentFactory
{
    /// <summary>Preallocates instances.</summary>
    void Populate(SceneObject template, int amount);

    void Populate(SceneObject template, IReadOnlyList<SceneObject> instances);

    /// <inheritdoc cref="Populate(SceneObject, int)"/>
    void Populate<TComponent>(TComponent template, int amount)
        where TComponent : Component;

    void Populate<TComponent>(TComponent template, IReadOnlyList<SceneObject> instances)
        where TComponent : Component;

    void Populate<TComponent>(TComponent template, IReadOnlyList<TComponent> instances)
        where TComponent : Component;

    /// <summary>Destroys all pools with everything in them. The next request creates new pools.</summary>
    void Clear();
}
