namespace Korvex.Engine.Entities;

/// <summary>Runs once per frame on the entities that match a query.</summary>
public abstract class EntitySystem
{
    private EntityQuery? _query;

    /// <summary>Systems run in ascending order; ties run in creation order.</summary>
    public virtual int Order => SystemOrder.Changes;

    protected EntityWorld World { get; private set; } = null!;

    /// <summary>The entities that the system processes. While it is empty, <see cref="OnUpdate"/> is not called.</summary>
    protected EntityQuery Query => _query ?? throw new InvalidOperationException($"{GetType().Name} has no query.");

    /// <summary>Return null for a system that runs every frame.</summary>
    protected abstract EntityQuery? CreateQuery();

    protected virtual void OnCreated()
    {
    }

    protected abstract void OnUpdate();

    protected virtual void OnDestroyed()
    {
    }

    internal void Initialize(EntityWorld world)
    {
        World = world;
        _query = CreateQuery();
        OnCreated();
    }

    internal void Update()
    {
        if (_query is { IsEmpty: true }) return;

        try
        {
            OnUpdate();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }

    internal void Shutdown() => OnDestroyed();
}
