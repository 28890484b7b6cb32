using System.Numerics;
using Korvex.Engine;

namespace Korvex.Quendel.Core.Instantiation;

/// <summary>
/// Instantiates and frees a component's whole object. Returns null when the instance lacks the component. Not used by the game.
/// </summary>
public interface IComponentFactory : IDisposable
{
    TComponent? Instantiate<TComponent>(TComponent template, Transform? parent = null)
        where TComponent : Component;

    TComponent? InstantiateInactive<TComponent>(TComponent template, Transform? parent = null)
        where TComponent : Component;

    /// <summary>Instantiates at a world position.</summary>
    TComponent? Instantiate<TComponent>(
        TComponent template, Vector3 position, Quaternion rotation, Transform? parent = null)
        where TComponent : Component;

    /// <inheritdoc cref="Instantiate{TComponent}(TComponent, Vector3, Quaternion, Transform)"/>
    TComponent? InstantiateInactive<TComponent>(
        TComponent template, Vector3 position, Quaternion rotation, Transform? parent = null)
        where TComponent : Component;

    void Destroy<TComponent>(TComponent instance)
        where TComponent : Component;
}
