/*
 * Hands out placement containers from an object pool whose factory instantiates the template under
 * one root object. A container is initialized on its way out and reset on its way back.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Configs;

namespace Korvex.Vantor.Core.Structures.HUD;

/// <summary>Reuses placement containers. Several are in use when a drag starts before the last place animation has ended.</summary>
public sealed class StructurePlacementContainerPool : IDisposable
{
    private readonly IConfigDataReader _configs = DataReaders.Cache.Require<IConfigDataReader>();
    private readonly SceneObject _root = new("StructurePlacementContainers");
    private readonly ObjectPool<StructurePlacementContainer> _pool;

    public StructurePlacementContainerPool(StructurePlacementContainer template) =>
        _pool = new ObjectPool<StructurePlacementContainer>(() => Templates.Instantiate(template, _root));

    /// <summary>Null when the structure's kind has no configuration.</summary>
    public StructurePlacementContainer? GetPlacementContainer(StructureData structure)
    {
        // Looked up before the pool is asked, so a null result takes no container out.
        if (_configs.GetStructureConfig(structure.ResourceRef) is not { } config) return null;
        var container = _pool.Get();
        container.Initialize(config);
        return container;
    }

    public void Free(StructurePlacementContainer container)
    {
        if (!_pool.Contains(container)) return;
        _pool.Free(container);
        // Reset ends by running any pending placement callback. The container is already back in
        // the pool by then, so a callback that requests a container can receive this one.
        container.Reset();
    }

    public void Dispose()
    {
        _pool.Dispose();
        EngineObject.Destroy(_root);
    }
}
